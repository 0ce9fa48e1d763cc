using System.Numerics;
using Engine;
using Halden.Services.Previews;

namespace Halden.Pve.Road;

/// <summary>
/// Shows the road through the camera of the previews. Windows above the road borrow that camera, so this one
/// keeps its own place, and the road's flags stay where they belong meanwhile.
/// </summary>
public sealed class RoadCamera : Component
{
    const float pitch = 70, fieldOfView = 30, size = 13, height = 10;
    /// <summary>A picture is drawn after the frame that asks for it.</summary>
    const int framesToDraw = 2;

    /// <summary>Where the road stands, far from all other previews.</summary>
    public static readonly Vector3 Origin = new(500, 0, 0);

    static readonly Quaternion rotation = Quaternion.CreateFromYawPitchRoll(0, float.DegreesToRadians(pitch), 0);
    static readonly Vector3 forward = Vector3.Transform(Vector3.UnitZ, rotation);
    static readonly Vector3 up = Vector3.Transform(Vector3.UnitY, rotation);

    [ZInject] readonly PreviewController previewController = null!;
    [ZInject] readonly Screen screen = null!;

    SurvivalPreview? road;
    int framesOwed;

    public Vector3 Position { get; set; }

    bool IsOnTop => road.Exists() && previewController.PickPreviewSceneObject() == road.Object;

    /// <summary>Where the camera has to be to show this point of the ground in the middle of its picture.</summary>
    public static Vector3 Above(Vector3 point) => point with { Y = 0 } + forward * (height / forward.Y);

    /// <summary>Where a point is seen, from the middle of the picture, in shares of the picture's height.</summary>
    public Vector2 Project(Vector3 point) => new Vector2(point.X - Position.X, Vector3.Dot(point - Position, up)) / (2 * size);

    /// <summary>
    /// Called in every frame. The camera draws only while the road is seen and moves; else the last picture stays.
    /// </summary>
    /// <returns>Whether the picture of the previews is that of the road.</returns>
    public bool Show(SurvivalPreview preview, bool isSeen, bool isCovered)
    {
        road = preview;
        // The road is never taken off the previews, so it is their lowest one.
        if (isSeen && previewController.PickPreviewSceneObject() == null) Push(preview);
        if (!IsOnTop)
        {
            framesOwed = framesToDraw;
            return false;
        }
        var camera = previewController.PreviewCamera!;
        var pixels = Vector2.Max(Vector2.Round(Rect.Size * screen.Scale), Vector2.One);
        if (pixels != camera.Pixels || Position != camera.Object.Pose.Position) framesOwed = framesToDraw;
        camera.Target!.Resize((int)pixels.X, (int)pixels.Y);
        camera.Object.Pose.Position = Position;
        camera.HasOutlines = true;
        camera.Object.Active = isSeen && (!isCovered || framesOwed > 0);
        if (isSeen && framesOwed > 0) framesOwed--;
        return true;
    }

    protected override void Disabled()
    {
        if (IsOnTop) previewController.PreviewCamera!.Object.Active = false;
    }

    void Push(SurvivalPreview preview)
    {
        var settings = new PreviewController.Settings(Position, rotation, orthographic: true, fieldOfView, size);
        previewController.PushPreviewSceneObject(
            preview.Object, Origin, Quaternion.Identity, Vector3.One, settings, outLine: true);
    }
}
