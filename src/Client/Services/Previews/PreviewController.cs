using System.Numerics;
using Engine;
using Halden.Services.Effects;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Services.Previews;

/// <summary>The picture of the previews exists now.</summary>
public sealed class OnPreviewTextureChanged;

/// <summary>
/// Shows figures in windows: a camera of its own draws the topmost preview into a texture.
/// A window that opens over another takes the camera and gives it back.
/// </summary>
public sealed class PreviewController : IInitializable, IDisposable, IDefaultBindGlobal
{
    /// <summary>How the camera looks at one preview.</summary>
    /// <param name="size">Half the height of an orthographic picture.</param>
    /// <param name="rtSize">Of the texture; none for that of the window.</param>
    public sealed class Settings(Vector3 position, Quaternion rotation, bool orthographic, float fov, float size, (int X, int Y)? rtSize = null)
    {
        public Vector3 Position => position;
        public Quaternion Rotation => rotation;
        public bool Orthographic => orthographic;
        public float Fov => fov;
        public float Size => size;
        public (int X, int Y)? RtSize => rtSize;
        public SceneObject? Target { get; internal set; }
        /// <summary>The controller made the object itself.</summary>
        public bool AutoDestroy { get; internal set; }
    }

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly Scenes scenes = null!;
    [ZInject] readonly Screen screen = null!;

    Stack<Settings> previewSettings = [];
    ImageEffects? imageEffects;

    /// <summary>None before the first preview, as the texture.</summary>
    public Camera? PreviewCamera { get; private set; }
    public RenderTexture? PreviewTexture => PreviewCamera?.Target;

    public void Initialize() => scenes.Loaded += OnSceneLoaded;

    public void Dispose()
    {
        scenes.Loaded -= OnSceneLoaded;
        PreviewTexture?.Dispose();
        foreach (var preview in previewSettings)
            if (preview is { AutoDestroy: true, Target: var target } && target.Exists()) target.Destroy();
        previewSettings.Clear();
    }

    /// <param name="template">As "models/duck".</param>
    public SceneObject PushPreview(string template, Vector3 offset, Quaternion rotation, Vector3 scale, Settings settings)
    {
        settings.AutoDestroy = true;
        var made = Assetry.InstantiateSync<Component>(template, null).Object;
        PushPreviewSceneObject(made, offset, rotation, scale, settings, outLine: true);
        return made;
    }

    /// <summary>An object that stands nowhere yet joins the scene.</summary>
    public void PushPreviewSceneObject(SceneObject go, Vector3 offset, Quaternion rotation, Vector3 scale, Settings settings, bool outLine)
    {
        EngineConsole.Log("Push preview");
        if (go.Parent == null) (scenes.Active ?? scenes.Lasting).Add(go);
        go.Pose.Position = offset;
        go.Pose.Rotation = rotation;
        go.Pose.LocalScale = scale;
        go.SetLayer(Layers.Preview);
        settings.Target = go;
        if (PreviewCamera == null) MakeCamera();
        if (outLine) imageEffects!.EnableOutLine();
        else imageEffects!.DisableOutLine();
        Apply(settings);
        // All previews stand in one place, so only the topmost may be seen.
        PickPreviewSceneObject()?.Active = false;
        previewSettings.Push(settings);
    }

    public SceneObject? PickPreviewSceneObject() => previewSettings.TryPeek(out var top) ? top.Target : null;

    public void PopPreview()
    {
        imageEffects!.DisableOutLine();
        EngineConsole.Log("Pop preview");
        if (previewSettings.Pop().Target is { } target && target.Exists()) target.Destroy();
        ShowTopmost();
    }

    void ShowTopmost()
    {
        PreviewCamera?.Object.Active = previewSettings.Count > 0;
        PickPreviewSceneObject()?.Active = true;
        if (previewSettings.TryPeek(out var next)) Apply(next);
    }

    void Apply(Settings settings)
    {
        var camera = PreviewCamera!;
        camera.Object.Active = true;
        camera.Object.Pose.Position = settings.Position;
        camera.Object.Pose.Rotation = settings.Rotation;
        camera.IsOrthographic = settings.Orthographic;
        camera.FieldOfView = settings.Fov;
        camera.Size = settings.Size;
        if (settings.RtSize is not var (x, y))
        {
            imageEffects!.ResetSize();
            return;
        }
        // More pixels than the window has would only cost time.
        var size = new Vector2(x, y) * MathF.Min(1, MathF.Min(screen.Pixels.X / x, screen.Pixels.Y / y));
        imageEffects!.Resize(((int)size.X, (int)size.Y));
    }

    void MakeCamera()
    {
        PreviewCamera = new Camera(order: 1) { Sees = Layers.Preview };
        PreviewCamera.Object.Tag = "PreviewCamera";
        PreviewCamera.Object.Name = "PreviewCamera";
        // The toys are matt, and no 3D scene lies behind the windows: of the effects they take the outline alone.
        imageEffects = new ImageEffects(PreviewCamera, PreviewCamera) { useBlum = false }.With(PreviewCamera);
        scenes.Lasting.Add(imageEffects.Object);
        eventDispatcher.Trigger<OnPreviewTextureChanged>();
    }

    /// <summary>Forgets the previews that were destroyed with the old scene.</summary>
    void OnSceneLoaded(SceneObject scene)
    {
        var topmost = PickPreviewSceneObject();
        previewSettings = new(previewSettings.Where(preview => preview.Target.Exists()).Reverse());
        if (PickPreviewSceneObject() != topmost) ShowTopmost();
    }
}
