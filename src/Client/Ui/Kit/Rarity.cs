using Halden.Data;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The colours of a card: its frame, its ground from the centre to the rim, its foot, and texts that name it.</summary>
public sealed record Rarity(SKColor Top, SKColor Bottom, SKColor Glow, SKColor Rim, SKColor Foot, SKColor Text, int Pips)
{
    public static readonly Rarity
        Common = Of("#C6CBE0", "#8288A8", "#6E7496", "#3E4262", "#34375A", "#D9DDEF", 1),
        Rare = Of("#6BE8BC", "#1FA27C", "#2C9A7C", "#0F4E4A", "#0E4A46", "#6BE8BC", 2),
        Epic = Of("#D3A6FF", "#8D4FE0", "#8A52D6", "#412080", "#3E2079", "#CFA0FF", 3);

    public static Rarity Of(CardRarityEnum rarity) => rarity switch
    {
        CardRarityEnum.Epic => Epic,
        CardRarityEnum.Rare => Rare,
        _ => Common,
    };

    static Rarity Of(string top, string bottom, string glow, string rim, string foot, string text, int pips) =>
        new(Colors.Of(top), Colors.Of(bottom), Colors.Of(glow), Colors.Of(rim), Colors.Of(foot), Colors.Of(text), pips);
}
