using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What Rlgl lacks of OpenGL.</summary>
static partial class Gl
{
    public const uint StencilTest = 0x0B90;

    static Gl() => NativeLibrary.SetDllImportResolver(typeof(Gl).Assembly, (name, _, _) => name != "gl" ? 0 : NativeLibrary.Load(
        OperatingSystem.IsWindows() ? "opengl32.dll" : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1"));

    /// <summary>Whether the processor does the work of a graphics card.</summary>
    public static bool IsEmulated
    {
        get
        {
            const uint renderer = 0x1F01;
            string name = Marshal.PtrToStringUTF8(GetString(renderer)) ?? "";
            return ((string[])["llvmpipe", "softpipe", "SwiftShader", "GDI Generic", "Basic Render"]).Any(name.Contains);
        }
    }

    [LibraryImport("gl", EntryPoint = "glGetString")]
    private static partial nint GetString(uint name);

    [LibraryImport("gl", EntryPoint = "glDisable")]
    public static partial void Disable(uint capability);
}
