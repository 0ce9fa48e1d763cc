using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The colours of a button.</summary>
public sealed record Tone(SKColor Top, SKColor Bottom, SKColor Side, SKColor Label, SKColor Edge)
{
    /// <summary>The one main action of a screen, and store prices.</summary>
    public static readonly Tone Yellow = Of("#FFDF52", "#FFB722", "#B9620F", "#3A1B0A", "#FFF6B8");
    /// <summary>An ordinary action.</summary>
    public static readonly Tone Blue = Of("#5C9FFF", "#2F70EE", "#1B3F9E", "#FFF8EA", "#B9D8FF");
    /// <summary>A gain: upgrade, claim, free.</summary>
    public static readonly Tone Lime = Of("#E8FF8C", "#B4E24C", "#5C8F22", "#1E350C", "#FBFFDE");
    /// <summary>Close, leave, destroy.</summary>
    public static readonly Tone Red = Of("#FF7080", "#E23A52", "#8E1B36", "#FFF8EA", "#FFC4CA");
    /// <summary>Quiet: cancel, information, menu.</summary>
    public static readonly Tone Slate = Of("#7A68B6", "#5A4A92", "#382A66", "#FFF8EA", "#B3A4E2");
    /// <summary>For a button whose colour comes with its data: the image that shows it tints it.</summary>
    public static readonly Tone White = Of("#FFFFFF", "#D8D0E4", "#85789C", "#FFF8EA", "#FFFFFF");
    public static readonly Tone Off = Of("#4A3D70", "#43366A", "#2F2550", "#9385BC", "#5D4F88");

    public bool HasLightLabel => Label == Colors.Cream;

    static Tone Of(string top, string bottom, string side, string label, string edge) =>
        new(Colors.Of(top), Colors.Of(bottom), Colors.Of(side), Colors.Of(label), Colors.Of(edge));
}
