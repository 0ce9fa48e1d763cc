using System.Numerics;
using Engine;
using Halden.Art;

namespace Halden.Cards.CardPopup;

/// <summary>Turns a figure on the preview's tile, as large as it can be without leaving the picture at any angle.</summary>
public sealed class Turntable(FigureView view) : Component, ITickable
{
    const float degreesASecond = 30, aside = -24;

    /// <summary>The room above the tile, from its middle.</summary>
    const float widest = 1.25f, highest = 2.1f;

    /// <summary>Scales. A squat tower that filled all the room would hide its tile.</summary>
    const float largestTower = 2.3f, largestUnit = 4;

    [ZInject] readonly Clock clock = null!;
    float turn = view.Figure.ShownTurn + aside;

    /// <summary>The point of the figure that stands on the middle of the tile.</summary>
    Vector3 foot;

    public void Tick()
    {
        turn -= degreesASecond * clock.UnscaledDelta;
        ShowTurn();
    }

    protected override void Created()
    {
        var meshes = new MeshList();
        view.Figure.Pose(new(meshes, Matrix4x4.Identity, Appearance.Plain), new(Time: 0));
        Vector3[] corners = [.. meshes.Corners()];

        // A unit with a long tail turns about its middle, a tower about its base.
        bool isUnit = view.Figure is UnitFigure;
        float middle = isUnit ? (corners.Min(corner => corner.Z) + corners.Max(corner => corner.Z)) / 2 : 0;
        foot = new(0, -view.Figure.ShownHeight, middle);
        Object.Pose.LocalScale = new(Math.Min(isUnit ? largestUnit : largestTower, corners.Min(corner => FitScale(corner - foot))));
        ShowTurn();
    }

    void ShowTurn()
    {
        var pose = Object.Pose;
        pose.LocalRotation = PreviewTile.Lean * Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(turn));
        pose.LocalPosition = PreviewTile.Middle - Vector3.Transform(foot * pose.LocalScale, pose.LocalRotation);
    }

    /// <summary>Turned to the back, a corner also rises by the lean of the tile.</summary>
    static float FitScale(Vector3 corner)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(PreviewTile.Tilt));
        float radius = new Vector2(corner.X, corner.Z).Length(), height = corner.Y * cos + radius * sin;
        return 1 / Math.Max(radius / widest, height / highest);
    }
}
