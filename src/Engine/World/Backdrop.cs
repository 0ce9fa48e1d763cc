using System.Numerics;

namespace Engine;

/// <summary>The last picture of all that keeps still, with its depths and shadows.</summary>
sealed class Backdrop(RenderTarget target)
{
    public RenderTarget Target => target;
    public State Shown { get; set; }
    /// <summary>When it was drawn.</summary>
    public double Seconds { get; set; }

    /// <summary>Everything on which the picture depends.</summary>
    public readonly record struct State(Matrix4x4 Camera, Vector3 Sun, Vector3 Light, Vector3 Ambient, bool HasOutlines, bool HasShadows, int Stills, int Width, int Height, int Samples)
    {
        public bool Fits(in State other) => (Width, Height, Samples) == (other.Width, other.Height, other.Samples);
    }
}
