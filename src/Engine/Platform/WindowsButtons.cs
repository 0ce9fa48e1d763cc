/*
 * Puts Hear in front of the window's own procedure, so that left-button messages reach
 * MouseButtonQueue before they are passed on to the procedure kept in next.
 */
using System.Runtime.InteropServices;
using static Raylib_cs.Raylib;

namespace Engine;

/// <summary>Hears the left button by reading the window's messages on Windows before the library does.</summary>
static unsafe class WindowsButtons
{
    const int procedure = -4;
    const uint buttonPress = 0x201, buttonRelease = 0x202;

    static nint next;

    /// <summary>
    /// Call it once, when the window exists: a second call would store Hear itself in next, and
    /// Hear would call itself endlessly.
    /// </summary>
    public static bool Attach()
    {
        next = SetWindowLongPtrW((nint)GetWindowHandle(), procedure, &Hear);
        return next != 0;
    }

    [UnmanagedCallersOnly]
    static nint Hear(nint window, uint message, nint keys, nint details)
    {
        // The low half of details is x, the high half y. The casts keep the sign: 0xFFFF gives -1.
        if (message is buttonPress or buttonRelease) MouseButtonQueue.Add(message == buttonPress, (short)details, (short)(details >> 16));
        return CallWindowProcW(next, window, message, keys, details);
    }

    [DllImport("user32.dll")]
    static extern nint SetWindowLongPtrW(nint window, int index, delegate* unmanaged<nint, uint, nint, nint, nint> value);

    [DllImport("user32.dll")]
    static extern nint CallWindowProcW(nint procedure, nint window, uint message, nint keys, nint details);
}
