using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Every press and release of the left button, as the X server reports them. The window's library keeps only the last state
/// of each poll, and so loses a click that begins and ends between two of them.
/// </summary>
static unsafe class MouseButtonQueue
{
    const int buttonPress = 4, buttonRelease = 5, leftButton = 1;

    static readonly ConcurrentQueue<Change> changes = [];
    static delegate* unmanaged<nint, ButtonEvent*, nint, int> decodePress, decodeRelease;

    /// <summary>False on systems without an X server.</summary>
    public static bool IsAttached { get; private set; }

    /// <summary>Listens on the connection of the window that has just been opened.</summary>
    public static void Attach()
    {
        nint display = OperatingSystem.IsLinux() ? glXGetCurrentDisplay() : 0;
        IsAttached = display != 0;
        if (!IsAttached) return;
        decodePress = XESetWireToEvent(display, buttonPress, &HearPress);
        decodeRelease = XESetWireToEvent(display, buttonRelease, &HearRelease);
    }

    public static bool TryTake(out Change change) => changes.TryDequeue(out change);

    [UnmanagedCallersOnly]
    static int HearPress(nint display, ButtonEvent* decoded, nint wire) => Note(decodePress(display, decoded, wire), decoded, isDown: true);

    [UnmanagedCallersOnly]
    static int HearRelease(nint display, ButtonEvent* decoded, nint wire) => Note(decodeRelease(display, decoded, wire), decoded, isDown: false);

    static int Note(int result, ButtonEvent* decoded, bool isDown)
    {
        if (result != 0 && decoded->Button == leftButton) changes.Enqueue(new(isDown, new(decoded->X, decoded->Y)));
        return result;
    }

    [DllImport("libGL.so.1")]
    static extern nint glXGetCurrentDisplay();

    /// <summary>Replaces the function that decodes one kind of event, and gives the one before.</summary>
    [DllImport("libX11.so.6")]
    static extern delegate* unmanaged<nint, ButtonEvent*, nint, int> XESetWireToEvent(
        nint display, int kind, delegate* unmanaged<nint, ButtonEvent*, nint, int> decode);

    /// <param name="Position">In pixels from the window's upper left corner.</param>
    public readonly record struct Change(bool IsDown, Vector2 Position);

    [StructLayout(LayoutKind.Explicit)]
    struct ButtonEvent
    {
        [FieldOffset(64)] public int X;
        [FieldOffset(68)] public int Y;
        [FieldOffset(84)] public int Button;
    }
}
