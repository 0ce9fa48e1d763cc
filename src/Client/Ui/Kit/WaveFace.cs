/*
 * Draws a node in the enemy's colours and a skull over it, inset by 24% of the width: 100 leaves
 * 52.
 */
using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The mark of a wave of enemies.</summary>
public sealed record WaveFace : Sprite
{
    public override float Margin => 8;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        new NodeFace(SideTone.Enemy.Top, SideTone.Enemy.Bottom, .16f).Draw(canvas, area);
        new VectorIcon("skull", null, 2).Draw(canvas, area.Grow(-area.Width * .24f));
    }
}
