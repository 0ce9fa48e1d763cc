/*
 * Turns the figure at a steady speed about the tile's slanted upright, working the whole pose out
 * anew from the angle at creation and on each tick.
 */
using System.Numerics;
using Engine;
using Halden.Art;

namespace Halden.Cards.CardPopup;

/// <summary>Turns a figure on the preview's tile.</summary>
public sealed class Turntable(Figure figure) : Component, ITickable
{
    const float degreesASecond = 30, aside = -24;

    [ZInject] readonly Clock clock = null!;
    readonly FigureFit fit = FigureFit.Of(figure);
    float turn = figure.ShownTurn + aside;

    public void Tick()
    {
        // Unscaled time keeps it turning when the time scale is zero; a full turn takes 12
        // seconds.
        turn -= degreesASecond * clock.UnscaledDelta;
        ShowTurn();
    }

    protected override void Created() => ShowTurn();

    void ShowTurn()
    {
        var pose = Object.Pose;
        pose.LocalScale = new(fit.Scale);
        pose.LocalRotation = PreviewTile.Lean * Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(turn));
        // The foot is scaled and rotated like the figure, then subtracted, so it stays on Middle
        // at any angle.
        pose.LocalPosition = PreviewTile.Middle - Vector3.Transform(fit.Foot * fit.Scale, pose.LocalRotation);
    }
}
