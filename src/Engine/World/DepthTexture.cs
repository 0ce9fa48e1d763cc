using Raylib_cs;

namespace Engine;

/// <summary>How far away each pixel of a camera's last picture is, from 0 at the near plane to 1 at the far one.</summary>
public sealed class DepthTexture : IDisposable
{
    (int Width, int Height) size;
    uint frame;

    /// <summary>Its name on the graphics card; 0 before the first picture.</summary>
    public uint Id { get; private set; }

    public void Dispose()
    {
        if (frame != 0) Rlgl.UnloadFramebuffer(frame); // Takes the texture along.
        frame = 0;
        Id = 0;
    }

    internal void CopyFrom(RenderTarget target)
    {
        if (size != (target.Width, target.Height)) Dispose();
        size = (target.Width, target.Height);
        if (frame == 0)
        {
            frame = Rlgl.LoadFramebuffer();
            Id = Gl.LoadDepthTexture(size.Width, size.Height);
            Rlgl.FramebufferAttach(frame, Id, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        }
        Gl.Copy(target.Frame, frame, size.Width, size.Height, withDepth: true);
    }
}
