using Raylib_cs;

namespace Engine;

/// <summary>What the graphics card draws into: the window or a texture, with the mask that keeps its shadows.</summary>
sealed unsafe class RenderTarget : IDisposable
{
    public readonly int Width, Height;
    public readonly uint Frame, Texture, Mask, MaskFrame;

    public RenderTarget(int width, int height, bool isWindow)
    {
        (Width, Height) = (width, height);
        (MaskFrame, Mask) = Load(width / 2, height / 2);
        const int magnify = 0x2800, minify = 0x2801, linear = 0x2601;
        Rlgl.TextureParameters(Mask, magnify, linear);
        Rlgl.TextureParameters(Mask, minify, linear);
        if (isWindow) return;
        (Frame, Texture) = Load(width, height);
        uint depth = Rlgl.LoadTextureDepth(width, height, true);
        Rlgl.FramebufferAttach(Frame, depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        Rlgl.DisableFramebuffer();
    }

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(MaskFrame);
        Rlgl.UnloadTexture(Mask);
        if (Frame == 0) return;
        Rlgl.UnloadFramebuffer(Frame); // Takes the depth buffer along.
        Rlgl.UnloadTexture(Texture);
    }

    static (uint Frame, uint Texture) Load(int width, int height)
    {
        uint frame = Rlgl.LoadFramebuffer(), texture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.FramebufferAttach(frame, texture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        return (frame, texture);
    }
}
