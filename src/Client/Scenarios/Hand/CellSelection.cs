/*
 * Lays a frame over an area of the map and keeps no time itself, so it pulses only while Show is
 * called with a growing time.
 */
using System.Numerics;
using Engine;
using Halden.Scenarios.Steps.Pointing;
using Halden.Ui.Kit;

namespace Halden.Scenarios.Hand;

/// <summary>A pulsing frame around a cell of the map.</summary>
[Template("cell_selection")]
public sealed class CellSelection : Widget
{
    const float pulsesPerSecond = 1.5f, swelling = .1f;

    [ZInject] readonly Screen screen = null!;

    /// <param name="time">Seconds since it appeared.</param>
    public void Show(CellArea area, float time)
    {
        Rect.Position = screen.ToWorld(area.Middle);
        // The corners may come in either order: a difference of (-200, 60) at scale 2 gives 100 by
        // 30.
        Rect.SizeDelta = Vector2.Abs(area.High - area.Low) / screen.Scale;
        Rect.Scale = new(1 + swelling * Ease.PingPong(time * pulsesPerSecond));
    }

    protected override Component Build() => new Image(new MarkFrame()) { CatchesTaps = false };
}
