using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>What flows in a bar, from top to bottom.</summary>
public sealed record Filling(SKColor Top, SKColor Bottom)
{
    public static readonly Filling
        Progress = Of("#A996E6", "#7A66C0"),
        Ready = Of("#F0FF9E", "#A9DA45"),
        Mana = Of("#FFC069", "#F57A14"),
        Gold = Of("#FFE36A", "#FFA51F"),
        /// <summary>The best that was ever reached.</summary>
        Best = Of("#8D7BC6", "#8D7BC6");

    static Filling Of(string top, string bottom) => new(Colors.Of(top), Colors.Of(bottom));
}
