using System.Numerics;

namespace Engine;

/// <summary>The last picture of all that keeps still, with its depths and shadows. Its edges may be smoother than those of what moves before it.</summary>
sealed class Backdrop(Backdrop.State shown) : IDisposable
{
    readonly RenderTarget? joined = shown.Samples < shown.StillSamples ? new(shown.Width, shown.Height, shown.Samples, isWindow: true) : null;

    /// <summary>Where it is drawn.</summary>
    public RenderTarget Target { get; } = new(shown.Width, shown.Height, shown.StillSamples, isWindow: true);
    public State Shown { get; set; } = shown;
    /// <summary>When it was drawn.</summary>
    public double Seconds { get; set; }

    public void Finish()
    {
        if (joined != null) Gl.Copy(Target.Frame, joined.Frame, Target.Width, Target.Height, withDepth: true);
    }

    public void CopyTo(RenderTarget target) => Gl.Copy((joined ?? Target).Frame, target.Frame, target.Width, target.Height, withDepth: true);

    public void Dispose()
    {
        joined?.Dispose();
        Target.Dispose();
    }

    /// <summary>Everything on which the picture depends.</summary>
    public readonly record struct State(
        Matrix4x4 Camera, Vector3 Sun, Vector3 Light, Vector3 Ambient, bool HasOutlines, bool HasShadows, int Stills,
        int Width, int Height, int Samples, int StillSamples)
    {
        public bool Fits(in State other) => (Width, Height, Samples, StillSamples) == (other.Width, other.Height, other.Samples, other.StillSamples);
    }
}
