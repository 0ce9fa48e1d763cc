/*
 * Pairs the upper and lower colour of a page's background, with ready pairs to choose from; Blend
 * mixes upper with upper and lower with lower, so that the result is again a whole Hue.
 */
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The background of a page, from top to bottom.</summary>
public sealed record Hue(SKColor Top, SKColor Bottom)
{
    public static readonly Hue
        Shop = Of("#5B2E5E", "#2A1536"),
        Cards = Of("#2F4478", "#171D40"),
        Home = Of("#4B3586", "#1E1440"),
        Survival = Of("#1F5F66", "#0F2A3A"),
        Guild = Of("#6A3C4C", "#2C1630"),
        TopLeague = Of("#7A2F6E", "#1C1038");

    /// <summary>Between two pages.</summary>
    public static Hue Blend(Hue from, Hue to, float part) =>
        new(Engine.Motions.Blend(from.Top, to.Top, part), Engine.Motions.Blend(from.Bottom, to.Bottom, part));

    static Hue Of(string top, string bottom) => new(Colors.Of(top), Colors.Of(bottom));
}
