using System.Collections.Concurrent;
using System.Numerics;

namespace Engine;

/// <summary>
/// Every press and release of the left button, as the system reports them. The window's library keeps only the last state
/// of each poll, and so loses a click that begins and ends between two of them, as those of a touchpad do.
/// </summary>
static class MouseButtonQueue
{
    static readonly ConcurrentQueue<Change> changes = [];

    /// <summary>False where the button can't be heard; then the window's library has to be asked.</summary>
    public static bool IsAttached { get; private set; }

    /// <summary>Listens to the window that has just been opened.</summary>
    public static void Attach() =>
        IsAttached = OperatingSystem.IsLinux() ? XServerButtons.Attach() : OperatingSystem.IsWindows() && WindowsButtons.Attach();

    public static void Add(bool isDown, int x, int y) => changes.Enqueue(new(isDown, new(x, y)));
    public static bool TryTake(out Change change) => changes.TryDequeue(out change);

    /// <param name="Position">In pixels from the window's upper left corner.</param>
    public readonly record struct Change(bool IsDown, Vector2 Position);
}
