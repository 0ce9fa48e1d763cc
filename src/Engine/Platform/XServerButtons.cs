using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Hears the left button where the connection to the X server decodes its messages.</summary>
static unsafe class XServerButtons
{
    const int buttonPress = 4, buttonRelease = 5, leftButton = 1;

    static delegate* unmanaged<nint, ButtonEvent*, nint, int> decodePress, decodeRelease;

    /// <summary>The connection of the window; 0 without an X server.</summary>
    public static nint Display => glXGetCurrentDisplay();

    /// <summary>False without an X server.</summary>
    public static bool Attach()
    {
        if (Display == 0) return false;
        decodePress = XESetWireToEvent(Display, buttonPress, &HearPress);
        decodeRelease = XESetWireToEvent(Display, buttonRelease, &HearRelease);
        return true;
    }

    [UnmanagedCallersOnly]
    static int HearPress(nint display, ButtonEvent* decoded, nint wire) => Note(decodePress(display, decoded, wire), decoded, isDown: true);

    [UnmanagedCallersOnly]
    static int HearRelease(nint display, ButtonEvent* decoded, nint wire) => Note(decodeRelease(display, decoded, wire), decoded, isDown: false);

    static int Note(int result, ButtonEvent* decoded, bool isDown)
    {
        if (result != 0 && decoded->Button == leftButton) MouseButtonQueue.Add(isDown, decoded->X, decoded->Y);
        return result;
    }

    [DllImport("libGL.so.1")]
    static extern nint glXGetCurrentDisplay();

    /// <summary>Replaces the function that decodes one kind of event, and gives the one before.</summary>
    [DllImport("libX11.so.6")]
    static extern delegate* unmanaged<nint, ButtonEvent*, nint, int> XESetWireToEvent(
        nint display, int kind, delegate* unmanaged<nint, ButtonEvent*, nint, int> decode);

    [StructLayout(LayoutKind.Explicit)]
    struct ButtonEvent
    {
        [FieldOffset(64)] public int X;
        [FieldOffset(68)] public int Y;
        [FieldOffset(84)] public int Button;
    }
}
