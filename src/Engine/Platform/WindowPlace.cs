using System.Numerics;
using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Engine;

/// <summary>Where the window stands. The player finds it again as he left it.</summary>
sealed class WindowPlace
{
    const string file = "window.txt";
    /// <summary>The part of a monitor's height that a new window takes: bars and a title need the rest.</summary>
    const float share = 8 / 9f;
    /// <summary>What the file adds up for the window's state.</summary>
    const int full = 1, maximized = 2;
    /// <summary>Those that the window has while it is neither full nor maximised.</summary>
    Vector2 position, size;
    bool isMaximized;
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
        int state = values.LastOrDefault();
        isMaximized = (state & maximized) != 0;
        if (state != 0)
        {
            // While the window is still on its way, it would grow on the wrong monitor.
            Await(500, () => GetWindowPosition() == position);
            PollInputEvents();
        }
        if ((state & full) != 0) SwitchFull();
        else if (isMaximized)
        {
            MaximizeWindow();
            ClearWindowState(ConfigFlags.HiddenWindow); // A hidden one would not grow yet.
        }
        Await(state == 0 ? 20 : 200, () => IsWindowResized());
        SwapScreenBuffer(); // What is drawn next has the new size.
    }

    /// <summary>
    /// To be called before the window closes. A full screen is kept together with the place and size that the window had before it.
    /// </summary>
    public void Save(PlayerFolder folder)
    {
        Follow();
        folder.WriteText(file, $"{position.X:0} {position.Y:0} {size.X:0} {size.Y:0} {(IsFull ? full : 0) + (isMaximized ? maximized : 0)}");
    }

    public void Follow()
    {
        if (returned > 0 && GetTime() > returned)
        {
            Apply(); // A window manager that was still busy has answered the first time with the full size.
            returned = 0;
        }
        else if (!IsFull && !IsWindowMinimized() && returned == 0)
        {
            isMaximized = IsWindowMaximized();
            if (isMaximized) return;
            position = GetWindowPosition();
            size = new(GetScreenWidth(), GetScreenHeight());
        }
    }

    /// <summary>Fills the monitor, or returns from there. Other programs can still come to the front.</summary>
    public void ToggleFull()
    {
        Follow();
        SwitchFull();
    }

    void SwitchFull()
    {
        if (GetMonitorCount() == 0) return; // It sleeps or is unplugged.
        if (!OperatingSystem.IsLinux())
        {
            // There a true full screen would stay on top of everything.
            ToggleBorderlessWindowed();
            ClearWindowState(ConfigFlags.TopmostWindow);
            if (!IsFull && isMaximized) MaximizeWindow();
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

    /// <summary>The system answers a little later, and may have decided otherwise.</summary>
    static void Await(int milliseconds, Func<bool> isAnswered)
    {
        for (int wait = 0; wait < milliseconds; wait++)
        {
            WaitTime(.001);
            PollInputEvents();
            if (isAnswered()) return;
        }
    }

    void Apply()
    {
        SetWindowSize((int)size.X, (int)size.Y);
        SetWindowPosition((int)position.X, (int)position.Y);
        if (isMaximized) MaximizeWindow();
    }

    /// <summary>Chooses the place of a new window: as large as the monitor allows, and in its middle.</summary>
    void ChooseFirst()
    {
        int monitor = GetCurrentMonitor();
        var room = new Vector2(GetMonitorWidth(monitor), GetMonitorHeight(monitor));
        float scale = Math.Min(room.X / Screen.Stage.X, room.Y / Screen.Stage.Y);
        // On Linux a virtual screen as narrow as the stage has no bars, and on a real one the window manager makes room for them.
        if (!OperatingSystem.IsLinux() || room.X > Screen.Stage.X * scale + 1) scale *= share;
        size = Screen.Stage * scale;
        position = Vector2.Truncate(GetMonitorPosition(monitor) + (room - size) / 2);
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
