using Engine;

namespace Halden.Common;

/// <summary>Lets the camera of its object keep the depth of what it sees, for shaders to read.</summary>
public sealed class CameraDepthTexture : Component
{
    protected override void Started() => Object.Get<Camera>()!.Depth ??= new();
}
