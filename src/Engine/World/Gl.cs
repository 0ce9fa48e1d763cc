using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>What Rlgl lacks of OpenGL.</summary>
static unsafe class Gl
{
    const uint stencilTest = 0x0B90, renderbuffer = 0x8D41, colors = 0x4000, depths = 0x0100, stencils = 0x0400, keep = 0x1E00;

    static readonly nint library = NativeLibrary.Load(
        OperatingSystem.IsWindows() ? "opengl32.dll" : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1");
    static readonly delegate* unmanaged<uint, void>
        enable = (delegate* unmanaged<uint, void>)Find("glEnable"),
        disable = (delegate* unmanaged<uint, void>)Find("glDisable"),
        clear = (delegate* unmanaged<uint, void>)Find("glClear");
    static readonly delegate* unmanaged<uint, int, uint, void>
        stencil = (delegate* unmanaged<uint, int, uint, void>)Find("glStencilFunc");
    static readonly delegate* unmanaged<uint, uint, void>
        blend = (delegate* unmanaged<uint, uint, void>)Find("glBlendFunc");
    static readonly delegate* unmanaged<uint, uint, uint, void>
        count = (delegate* unmanaged<uint, uint, uint, void>)Find("glStencilOp");
    static readonly delegate* unmanaged<int, uint*, void>
        generate = (delegate* unmanaged<int, uint*, void>)Find("glGenRenderbuffers"),
        delete = (delegate* unmanaged<int, uint*, void>)Find("glDeleteRenderbuffers");
    static readonly delegate* unmanaged<uint, uint, void>
        bind = (delegate* unmanaged<uint, uint, void>)Find("glBindRenderbuffer");
    static readonly delegate* unmanaged<uint, int, uint, int, int, void>
        store = (delegate* unmanaged<uint, int, uint, int, int, void>)Find("glRenderbufferStorageMultisample");
    static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>
        copy = (delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)Find("glBlitFramebuffer");
    static readonly delegate* unmanaged<int, uint*, void>
        generateTexture = (delegate* unmanaged<int, uint*, void>)Find("glGenTextures");
    static readonly delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, void*, void>
        storeTexture = (delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, void*, void>)Find("glTexImage2D");

    static readonly delegate* unmanaged<uint, nint> text = (delegate* unmanaged<uint, nint>)Find("glGetString");

    /// <summary>The graphics card's name.</summary>
    public static string Device
    {
        get
        {
            const uint renderer = 0x1F01;
            return Marshal.PtrToStringUTF8(text(renderer)) ?? "";
        }
    }

    /// <summary>Whether the processor does the work of a graphics card.</summary>
    public static bool IsEmulated => ((string[])["llvmpipe", "softpipe", "SwiftShader", "GDI Generic", "Basic Render"]).Any(Device.Contains);

    public static void Clear() => clear(colors | depths | stencils);

    /// <summary>From here on what is drawn darkens what lies below, each pixel once, and never what was marked.</summary>
    public static void BeginShade()
    {
        const uint equal = 0x0202, increase = 0x1E02, zero = 0, colorBelow = 0x0306;
        enable(stencilTest);
        stencil(equal, 0, 255);
        count(keep, keep, increase);
        blend(colorBelow, zero);
    }

    /// <summary>From here on each pixel that is drawn is marked.</summary>
    public static void BeginMark()
    {
        const uint always = 0x0207, replace = 0x1E01;
        enable(stencilTest);
        stencil(always, 1, 255);
        count(keep, keep, replace);
    }

    /// <summary>Goes back to plain covering, with premultiplied alpha.</summary>
    public static void Cover()
    {
        const uint one = 1, rest = 0x0303;
        blend(one, rest);
        disable(stencilTest);
    }

    /// <summary>A buffer to draw into that keeps several samples of each pixel.</summary>
    public static uint LoadBuffer(int samples, uint format, int width, int height)
    {
        uint buffer;
        generate(1, &buffer);
        bind(renderbuffer, buffer);
        store(renderbuffer, samples > 1 ? samples : 0, format, width, height);
        bind(renderbuffer, 0);
        return buffer;
    }

    public static void UnloadBuffer(uint buffer) => delete(1, &buffer);

    /// <summary>In the format of the depth buffers, since only equal formats can be copied.</summary>
    public static uint LoadDepthTexture(int width, int height)
    {
        const uint flat = 0x0DE1, depth24Stencil8 = 0x88F0, depthStencil = 0x84F9, packed = 0x84FA;
        const int shrinking = 0x2801, nearest = 0x2600;
        uint texture;
        generateTexture(1, &texture);
        Rlgl.EnableTexture(texture);
        storeTexture(flat, 0, depth24Stencil8, width, height, 0, depthStencil, packed, null);
        Rlgl.TextureParameters(texture, shrinking, nearest);
        return texture;
    }

    /// <summary>Copies the picture of one frame buffer to another, joining the samples of each pixel if only one has several. 0 is the window.</summary>
    public static void Copy(uint from, uint to, int width, int height, bool withDepth)
    {
        const uint read = 0x8CA8, draw = 0x8CA9, nearest = 0x2600;
        Rlgl.BindFramebuffer(read, from);
        Rlgl.BindFramebuffer(draw, to);
        copy(0, 0, width, height, 0, 0, width, height, withDepth ? colors | depths | stencils : colors, nearest);
    }

    /// <summary>Windows exports only the oldest functions; it hands out the others by name.</summary>
    static nint Find(string name)
    {
        if (NativeLibrary.TryGetExport(library, name, out nint call)) return call;
        var find = (delegate* unmanaged<nint, nint>)NativeLibrary.GetExport(library, "wglGetProcAddress");
        nint text = Marshal.StringToHGlobalAnsi(name);
        call = find(text);
        Marshal.FreeHGlobal(text);
        return call;
    }
}
