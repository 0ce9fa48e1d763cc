/*
 * Paints two soft ellipses behind a reward, each an image whose colour can be set on its own. The
 * SetColor overloads narrow their input step by step: a bundle goes to its first item, an item to
 * its currency, card rarity or chest, and these pick the pair that SetColors puts on both images.
 * An empty bundle throws, as it has no first item. Input that finds no colours leaves both images
 * as they were.
 */
using Engine;
using Halden.Cards.Chests;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Ui.Kit;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Widgets;

/// <summary>The glow behind a reward, in two colours that say what it is.</summary>
public sealed class RewardHighlightWidget : Widget
{
    static readonly (CurrencyTypeEnum Currency, SKColor Main, SKColor Second)[] currencyColors =
    [
        (CurrencyTypeEnum.Soft, Colors.Soft, Colors.Mana), (CurrencyTypeEnum.Hard, Colors.Hard, Colors.Player),
        (CurrencyTypeEnum.CasinoToken, Colors.Token, Colors.Enemy), (CurrencyTypeEnum.PvpShop, Colors.Coin, Rarity.Epic.Bottom),
    ];
    static readonly SKColor adMainColor = Colors.Growth, adSecondColor = Filling.Ready.Bottom;

    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly ChestsService chestsService = null!;
    [ZInject] readonly DataParser dataParser = null!;
    readonly Image mainImage = Glow(), secondImage = Glow();

    public void SetMainColor(SKColor color) => mainImage.Color = color;
    public void SetSecondColor(SKColor color) => secondImage.Color = color;
    public void SetAdColor() => SetColors(adMainColor, adSecondColor);

    public void SetColor(CurrencyTypeEnum currency)
    {
        // FindIndex gives -1 for a currency without a row; Find would give a default tuple that
        // looks like a row.
        int row = Array.FindIndex(currencyColors, row => row.Currency == currency);
        if (row < 0) EngineConsole.LogError($"Failed to set reward highlight color: Currency not found '{currency}'");
        else SetColors(currencyColors[row].Main, currencyColors[row].Second);
    }

    public void SetColor(CardRarityEnum rarity)
    {
        if (!Enum.IsDefined(rarity)) EngineConsole.LogError($"Failed to set reward highlight color: Rarity not found '{rarity}'");
        else SetColors(Rarity.Of(rarity).Top, Rarity.Of(rarity).Bottom);
    }

    /// <summary>Of a bundle the first item counts.</summary>
    public void SetColor(ItemData[] items) => SetColor(items.First());

    public void SetColor(ItemData item)
    {
        // A type without a case, or a card or chest that its service doesn't find, changes no
        // colour and logs nothing here.
        switch (item.type)
        {
            case RewardTypeEnum.Currency:
                SetColor(dataParser.ParseData<CurrencyTypeEnum>(item.item));
                break;
            case RewardTypeEnum.CardExp or RewardTypeEnum.CardUnlock when cardService.GetCardSync(new(item.item)) is { } card:
                SetColor(card.Rarity);
                break;
            case RewardTypeEnum.Chest when chestsService.GetChest(item.item!) is { } chest:
                SetColors(Helper.ToColor(chest.MainHighlightColor), Helper.ToColor(chest.SecondHighlightColor));
                break;
        }
    }

    protected override Component Build() => Layers(secondImage.Fill(new Edges(-60, -60, -60, -60)), mainImage.Fill());

    void SetColors(SKColor main, SKColor second)
    {
        SetMainColor(main);
        SetSecondColor(second);
    }

    static Image Glow() => new(new GlowFace()) { CatchesTaps = false };

    sealed record GlowFace : Sprite
    {
        public override void Draw(SKCanvas canvas, SKRect area)
        {
            SKColor[] glow = [SKColors.White.Fade(.75f), SKColors.White.Fade(0)];
            using var shader = SKShader.CreateRadialGradient(area.Middle(), area.Width / 2, glow, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shader };
            // The gradient is a circle as wide as the area, and scaling about the middle line
            // presses it into an ellipse. For an area of 200 by 100 the factor is 0.5, so the
            // square drawn next, reaching 100 above and below that line, ends 50 from it, at the
            // area's edges.
            canvas.Scale(1, area.Height / area.Width, 0, area.MidY);
            canvas.DrawRect(area with { Top = area.MidY - area.Width / 2, Bottom = area.MidY + area.Width / 2 }, paint);
        }
    }
}
