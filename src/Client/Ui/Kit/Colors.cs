using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>Every colour of the interface that has a meaning.</summary>
public static class Colors
{
    public static readonly SKColor
        // Surfaces: the outline's colour is that of all shadows as well.
        Outline = Of("#17102A"), Deep = Of("#21173A"), Line = Of("#5A4A8C"),
        // Texts: the main one, sentences, hints.
        Cream = Of("#FFF8EA"), Sentence = Of("#CFC4EC"), Quiet = Of("#9C8FC4"), Ink = Of("#2A1C4A"),
        // Currencies and gains.
        Soft = Of("#FEDC1B"), Hard = Of("#45E6FE"), Token = Of("#FF7FB0"), Coin = Of("#C8B6FF"), Growth = Of("#DEFE75"), Mana = Of("#FF9A2E"),
        // Sides.
        Player = Of("#3C86FF"), Enemy = Of("#F0475A"), Neutral = Of("#FFD23F"),
        // A price that the player cannot pay.
        Short = Of("#FFC0C6");

    public static SKColor Of(string hex, float alpha = 1) => SKColor.Parse(hex).WithAlpha((byte)(alpha * 255));
    public static SKColor Fade(this SKColor color, float alpha) => color.WithAlpha((byte)(alpha * 255));
}
