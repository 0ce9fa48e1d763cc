using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What Rlgl lacks of OpenGL.</summary>
static partial class Gl
{
    public const uint StencilTest = 0x0B90;

    static Gl() => NativeLibrary.SetDllImportResolver(typeof(Gl).Assembly, (name, _, _) => name != "gl" ? 0 : NativeLibrary.Load(
        OperatingSystem.IsWindows() ? "opengl32.dll" : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1"));

    [LibraryImport("gl", EntryPoint = "glDisable")]
    public static partial void Disable(uint capability);
}
