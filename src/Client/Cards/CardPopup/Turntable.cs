using System.Numerics;
using Engine;
using Halden.Art;

namespace Halden.Cards.CardPopup;

/// <summary>Turns a figure on the preview's tile, as large as it can be without leaving the picture at any angle.</summary>
public sealed class Turntable(FigureView view) : Component, ITickable
{
    const float degreesASecond = 30, aside = -24, widest = 1.25f, highest = 2.1f, largest = 4;

    [ZInject] readonly Clock clock = null!;
    float turn = view.Figure.ShownTurn + aside;

    public void Tick()
    {
        turn -= degreesASecond * clock.UnscaledDelta;
        ShowTurn();
    }

    protected override void Created()
    {
        float scale = FitScale(view.Figure);
        Object.Pose.LocalScale = new(scale);
        Object.Pose.LocalPosition = PreviewTile.Middle + Vector3.Transform(new Vector3(0, view.Figure.ShownHeight * scale, 0), PreviewTile.Lean);
        ShowTurn();
    }

    void ShowTurn() => Object.Pose.LocalRotation = PreviewTile.Lean * Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(turn));

    static float FitScale(Figure figure)
    {
        var meshes = new MeshList();
        figure.Pose(new Joint(meshes, Matrix4x4.Identity, Appearance.Plain).At(y: figure.ShownHeight), new(Time: 0));
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(PreviewTile.Tilt));
        float scale = largest;
        foreach (var corner in meshes.Corners())
        {
            // Turned to the back, a corner also rises by the lean.
            float radius = new Vector2(corner.X, corner.Z).Length(), height = corner.Y * cos + radius * sin;
            scale = Math.Min(scale, Math.Min(widest / radius, highest / Math.Max(height, float.Epsilon)));
        }
        return scale;
    }
}
