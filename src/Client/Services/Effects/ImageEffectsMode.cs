namespace Halden.Services.Effects;

public enum ImageEffectsMode
{
    /// <summary>The 3D scene is seen as it moves.</summary>
    Mode3d,

    /// <summary>A blurred still of the scene lies behind the interface; only previews are drawn.</summary>
    ModeUI,
}
