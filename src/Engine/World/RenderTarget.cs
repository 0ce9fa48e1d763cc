using Raylib_cs;

namespace Engine;

/// <summary>
/// What the graphics card draws into, for the window or a texture.
/// The window has a buffer of its own, as has a texture with several samples a pixel, which smooth its edges.
/// </summary>
sealed unsafe class RenderTarget : IDisposable
{
    const uint rgba8 = 0x8058, depth24Stencil8 = 0x88F0;

    public readonly int Width, Height, Samples;
    public readonly uint Texture;
    /// <summary>Where to draw.</summary>
    public readonly uint Frame;
    readonly uint shown, color;

    public RenderTarget(int width, int height, int samples, bool isWindow)
    {
        Width = width;
        Height = height;
        Samples = samples;
        if (!isWindow)
        {
            shown = Rlgl.LoadFramebuffer();
            Texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
            Rlgl.FramebufferAttach(shown, Texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        }
        Frame = shown;
        if (isWindow || samples > 1)
        {
            Frame = Rlgl.LoadFramebuffer();
            color = Gl.LoadBuffer(samples, rgba8, width, height);
            Rlgl.FramebufferAttach(Frame, color, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Renderbuffer, 0);
        }
        uint depth = Gl.LoadBuffer(samples, depth24Stencil8, width, height);
        Rlgl.FramebufferAttach(Frame, depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        Rlgl.FramebufferAttach(Frame, depth, FramebufferAttachType.Stencil, FramebufferAttachTextureType.Renderbuffer, 0);
        Rlgl.DisableFramebuffer();
    }

    /// <summary>Brings what was drawn to where it is shown.</summary>
    public void Finish()
    {
        if (Frame != shown) Gl.Copy(Frame, shown, Width, Height, withDepth: false);
    }

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(Frame); // Takes the depth buffer along.
        if (color != 0) Gl.UnloadBuffer(color);
        if (shown != 0 && shown != Frame) Rlgl.UnloadFramebuffer(shown);
        if (Texture != 0) Rlgl.UnloadTexture(Texture);
    }
}
