using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The colours of what belongs to a side: health and level nodes from top to bottom, panels from top to bottom, a node on such a panel.</summary>
public sealed record SideTone(SKColor Top, SKColor Bottom, SKColor PanelTop, SKColor PanelBottom, SKColor Node, SKColor Quiet)
{
    public static readonly SideTone
        Player = Of("#79B2FF", "#2F74F2", "#3A74E6", "#1E3F9A", "#6EA7FF", "#D5E4FF"),
        Enemy = Of("#FF8793", "#E23A52", "#C93D56", "#7E1D36", "#FF8492", "#FFD9DE"),
        Neutral = Of("#FFE88A", "#E8A81E", "#C78A2A", "#7A4C14", "#FFD766", "#FFF0CC");

    static SideTone Of(string top, string bottom, string panelTop, string panelBottom, string node, string quiet) =>
        new(Colors.Of(top), Colors.Of(bottom), Colors.Of(panelTop), Colors.Of(panelBottom), Colors.Of(node), Colors.Of(quiet));
}
