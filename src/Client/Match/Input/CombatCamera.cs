using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Combat.Paths;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Input;

/// <summary>
/// Looks down on the battlefield and shows all of it between the upper and the lower edge of the battle's window; of a
/// larger map it shows a part. The camera stands on the ground point that it looks at: without perspective the picture is
/// the same as from further away.
/// </summary>
public sealed class CombatCamera : Component
{
    /// <summary>Degrees below the horizon.</summary>
    const float pitch = 52;
    /// <summary>What the interface covers, in its own units.</summary>
    const float top = 130, bottom = 364, side = 22;
    /// <summary>Room between the field and the hand, for the bar of the player's nexus.</summary>
    const float ownBar = 60;
    /// <summary>Room above the field for the tops of the figures in its highest row, in cells.</summary>
    const float headroom = 1;
    const int largestWidth = 11, largestHeight = 17;
    /// <summary>The columns along a larger map's sides need not come into view. Its lowest and highest rows come clear of the interface.</summary>
    const float sideRim = 1;

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly Screen screen = null!;

    readonly Camera cam = new() { Background = Palette.Meadow.Color };
    CellBox map = new(default, largestWidth, largestHeight);
    float fitted;
    Vector2 low, high, wanted;

    /// <summary>Places chosen by hand for some shapes of window. They are only logged, to be compared with the computed place.</summary>
    public AspectPosition[] cameraPositions = [];
    /// <summary>Keeps <see cref="cameraPositions"/> out of the log.</summary>
    public bool isFreeCamera;

    /// <summary>A pointer that moves on the field moves the camera and not a card.</summary>
    public bool AllowCameraMove { get; set; }

    /// <summary>How much more it shows than at rest.</summary>
    public float Zoom
    {
        get;
        set
        {
            field = value;
            cam.Size = fitted * value;
        }
    } = 1;

    /// <summary>
    /// The ground point in the middle of the picture. A camera that the player can move never goes beyond the map's edges:
    /// his next press would pull it back, and the tap would meet another cell than the one that he saw.
    /// </summary>
    public Vector2 Position
    {
        get => new(Object.Pose.Position.X, Object.Pose.Position.Z);
        set
        {
            wanted = value;
            var place = AllowCameraMove ? Vector2.Clamp(value, low, high) : value;
            Object.Pose.Position = new(place.X, 0, place.Y);
        }
    }

    /// <summary>From the middle of the picture to its right and its upper edge, in world units.</summary>
    public Vector2 Extent => new(cam.Size * cam.Pixels.X / cam.Pixels.Y, cam.Size);

    /// <summary>Moves the camera, at most to the map's edges. What does not move it does not change the wanted place either.</summary>
    public void Move(Vector2 step)
    {
        var place = Vector2.Clamp(Position + step, low, high);
        Position = new(place.X == Position.X ? wanted.X : place.X, place.Y == Position.Y ? wanted.Y : place.Y);
    }

    protected override void Created()
    {
        Object.Pose.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, float.DegreesToRadians(pitch), 0);
        Object.Add(cam);
        Fit();
    }

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnGameInit>(OnGameInit);
        screen.Rect.Resized += OnResized;
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnGameInit>(OnGameInit);
        screen.Rect.Resized -= OnResized;
    }

    void OnGameInit(OnGameInit game)
    {
        map = game.Level.Map.Bounds;
        cam.Background = game.Level.Map.Season.Paint(Palette.Meadow.Color);
        Fit();
        float aspect = screen.Pixels.X / screen.Pixels.Y;
        if (!isFreeCamera && AspectPosition.Choose(cameraPositions, aspect) is { } chosen)
            EngineConsole.Log($"Aspect {aspect}, Use {chosen.ReferenceResolution}");
    }

    /// <summary>Keeps the place to which the player has moved the camera, also while a wide window holds it in the middle.</summary>
    void OnResized()
    {
        var before = wanted;
        Fit();
        if (AllowCameraMove) Position = before;
    }

    void Fit()
    {
        float sin = MathF.Sin(float.DegreesToRadians(pitch)), width = Math.Min(map.Width, largestWidth), height = Math.Min(map.Height, largestHeight);
        var room = screen.Rect.Size - new Vector2(2 * side, top + bottom + ownBar);
        float cell = Math.Min(room.X / width, room.Y / (height * sin + headroom));
        float lift = ((bottom + ownBar - top) / cell - headroom) / 2;
        var half = screen.Rect.Size / cell / 2;
        fitted = half.Y;
        Zoom = Zoom;

        Vector2 start = new(map.Low.X, map.Low.Y), end = start + new Vector2(map.Width, map.Height);
        var rest = (start + end) / 2 - new Vector2(0, lift / sin);
        low = Vector2.Min(rest, start + new Vector2(sideRim + half.X, (half.Y - bottom / cell) / sin));
        high = Vector2.Max(rest, end - new Vector2(sideRim + half.X, (half.Y - top / cell - headroom) / sin));
        Position = rest;
    }
}
