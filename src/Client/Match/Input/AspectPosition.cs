using System.Numerics;

namespace Halden.Match.Input;

/// <summary>A place of the camera for windows of one shape.</summary>
public sealed record AspectPosition((int Width, int Height) ReferenceResolution, Vector3 CameraPosition)
{
    float Aspect => (float)ReferenceResolution.Width / ReferenceResolution.Height;

    /// <summary>The narrowest one that is at least as wide as the window; none when all are narrower.</summary>
    public static AspectPosition? Choose(IEnumerable<AspectPosition> positions, float aspect) =>
        positions.Where(position => position.Aspect >= aspect).MinBy(position => position.Aspect);
}
