using System.Numerics;
using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Engine;

/// <summary>The window stands where the player left it.</summary>
sealed class WindowPlace(PlayerFolder folder)
{
    const string file = "window.txt";
    /// <summary>The part of a wide monitor's height that a new window takes: bars and a title need the rest.</summary>
    const float share = 8 / 9f;
    Vector2 position, size;

    public void Restore()
    {
        int[] values = folder.Load(file, text => Array.ConvertAll(text.Split(' '), int.Parse)) ?? [];
        if (values is [var x, var y, > 0 and var width, > 0 and var height, _] && IsReachable(x, y))
        {
            position = new(x, y);
            size = new(width, height);
        }
        else ChooseFirst();
        SetWindowSize((int)size.X, (int)size.Y);
        SetWindowPosition((int)position.X, (int)position.Y);
        if (values is [.., 1]) ToggleBorderlessWindowed();
        // The system answers a little later, and may have decided otherwise.
        for (int wait = 0; wait < 20 && !IsWindowResized(); wait++)
        {
            WaitTime(.001);
            PollInputEvents();
        }
        SwapScreenBuffer(); // What is drawn next has the new size.
    }

    /// <summary>Before the window closes; a full screen returns as one and leads back to the window before it.</summary>
    public void Save()
    {
        Follow();
        folder.WriteText(file, $"{position.X:0} {position.Y:0} {size.X:0} {size.Y:0} {(IsFull ? 1 : 0)}");
    }

    public void Follow()
    {
        if (IsFull || IsWindowMaximized() || IsWindowMinimized()) return;
        position = GetWindowPosition();
        size = new(GetScreenWidth(), GetScreenHeight());
    }

    static bool IsFull => IsWindowState(ConfigFlags.BorderlessWindowMode);

    /// <summary>The stage in the middle of the monitor.</summary>
    void ChooseFirst()
    {
        int monitor = GetCurrentMonitor();
        var room = new Vector2(GetMonitorWidth(monitor), GetMonitorHeight(monitor));
        float scale = Math.Min(room.X / Screen.Stage.X, room.Y / Screen.Stage.Y);
        if (room.X > Screen.Stage.X * scale + 1) scale *= share;
        size = Screen.Stage * scale;
        position = GetMonitorPosition(monitor) + (room - size) / 2;
    }

    /// <summary>Whether the title can be taken with the mouse: a monitor may be gone since the last time.</summary>
    static bool IsReachable(int x, int y)
    {
        for (int monitor = 0; monitor < GetMonitorCount(); monitor++)
        {
            var place = new Vector2(x + 50, y) - GetMonitorPosition(monitor);
            if (place.X >= 0 && place.Y >= 0 && place.X < GetMonitorWidth(monitor) && place.Y < GetMonitorHeight(monitor) - 50) return true;
        }
        return false;
    }
}
