using System.Numerics;
using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Engine;

/// <summary>Where the window stands. The player finds it again as he left it.</summary>
sealed class WindowPlace
{
    const string file = "window.txt";
    /// <summary>The part of a wide monitor's height that a new window takes: bars and a title need the rest.</summary>
    const float share = 8 / 9f;
    Vector2 position, size;
    /// <summary>When the window will surely have returned from the full screen; 0 when it has.</summary>
    double returned;

    static bool IsFull => IsWindowFullscreen() || IsWindowState(ConfigFlags.BorderlessWindowMode);

    public void Restore(PlayerFolder folder)
    {
        int[] values = folder.Load(file, text => Array.ConvertAll(text.Split(' '), int.Parse)) ?? [];
        if (values is [var x, var y, > 0 and var width, > 0 and var height, _] && Fits(x, y, width, height))
        {
            position = new(x, y);
            size = new(width, height);
        }
        else ChooseFirst();
        Apply();
        if (values is [.., 1]) ToggleFull();
        // The system answers a little later, and may have decided otherwise.
        for (int wait = 0; wait < 20 && !IsWindowResized(); wait++)
        {
            WaitTime(.001);
            PollInputEvents();
        }
        SwapScreenBuffer(); // What is drawn next has the new size.
    }

    /// <summary>
    /// To be called before the window closes. A full screen is kept together with the place and size that the window had before it.
    /// </summary>
    public void Save(PlayerFolder folder)
    {
        Follow();
        folder.WriteText(file, $"{position.X:0} {position.Y:0} {size.X:0} {size.Y:0} {(IsFull ? 1 : 0)}");
    }

    public void Follow()
    {
        if (returned > 0 && GetTime() > returned)
        {
            Apply(); // A window manager that was still busy has answered the first time with the full size.
            returned = 0;
        }
        else if (!IsFull && !IsWindowMaximized() && !IsWindowMinimized() && returned == 0)
        {
            position = GetWindowPosition();
            size = new(GetScreenWidth(), GetScreenHeight());
        }
    }

    /// <summary>Fills the monitor, or returns from there. Other programs can still come to the front.</summary>
    public void ToggleFull()
    {
        if (GetMonitorCount() == 0) return; // It sleeps or is unplugged.
        Follow();
        if (!OperatingSystem.IsLinux())
        {
            // There a true full screen would stay on top of everything.
            ToggleBorderlessWindowed();
            ClearWindowState(ConfigFlags.TopmostWindow);
        }
        else if (IsFull)
        {
            ToggleFullscreen();
            Apply();
            returned = GetTime() + .5;
        }
        else
        {
            returned = 0;
            // Raylib would switch the monitor to the window's size.
            int monitor = GetCurrentMonitor();
            SetWindowSize(GetMonitorWidth(monitor), GetMonitorHeight(monitor));
            ToggleFullscreen();
        }
    }

    void Apply()
    {
        SetWindowSize((int)size.X, (int)size.Y);
        SetWindowPosition((int)position.X, (int)position.Y);
    }

    /// <summary>Chooses the place of a new window: as large as the monitor allows, and in its middle.</summary>
    void ChooseFirst()
    {
        int monitor = GetCurrentMonitor();
        var room = new Vector2(GetMonitorWidth(monitor), GetMonitorHeight(monitor));
        float scale = Math.Min(room.X / Screen.Stage.X, room.Y / Screen.Stage.Y);
        if (room.X > Screen.Stage.X * scale + 1) scale *= share;
        size = Screen.Stage * scale;
        position = GetMonitorPosition(monitor) + (room - size) / 2;
    }

    /// <summary>Whether a monitor has room for the window, and its title can be taken with the mouse: monitors change.</summary>
    static bool Fits(int x, int y, int width, int height)
    {
        for (int monitor = 0; monitor < GetMonitorCount(); monitor++)
        {
            var room = new Vector2(GetMonitorWidth(monitor), GetMonitorHeight(monitor));
            var place = new Vector2(x + 50, y) - GetMonitorPosition(monitor);
            if (place.X >= 0 && place.Y >= 0 && place.X < room.X && place.Y < room.Y - 50) return width <= room.X && height <= room.Y;
        }
        return false;
    }
}
