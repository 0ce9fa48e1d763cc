using System.Buffers.Binary;
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Tests;

/// <summary>
/// A desktop that nobody sees: a scaled display with a window manager and a mouse of its own. Points count from the lower
/// left corner of the game's window, as in the game.
/// </summary>
sealed class XServer : IDisposable
{
    /// <summary>The size of the window that a new player gets on this display. It stands in the middle.</summary>
    public const int Width = 540, Height = 960;
    const int displayWidth = 1920, displayHeight = 1080;
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("screen");
    readonly Process process, manager;

    public XServer()
    {
        // Left to pick a number itself, it may take that of the desktop, and with it the desktop's socket.
        string number = $":{Random.Shared.Next(100, 50_000)}", size = $"{displayWidth}x{displayHeight}x24";
        // It keeps its picture in a file and ends with its last program.
        string[] arguments = [number, "-displayfd", "1", "-terminate", "-screen", "0", size, "-fbdir", folder.FullName];
        process = Process.Start(new ProcessStartInfo("Xvfb", arguments) { RedirectStandardOutput = true })!;
        Display = $":{process.StandardOutput.ReadLine()}";
        const string scale = "xprop -root -f RESOURCE_MANAGER 8s -set RESOURCE_MANAGER 'Xft.dpi: 192'";
        manager = Start("openbox", "--startup", $"sh -c \"{scale}; echo ready\"");
        while (manager.StandardOutput.ReadLine() != "ready") Assert.False(manager.HasExited, "There is no window manager.");
    }

    public string Display { get; }

    /// <summary>How many colours its picture has. The pixels follow a header and a table of colours.</summary>
    public int CountColours()
    {
        const int size = 0, colours = 19, bytesOfColour = 12;
        byte[] picture = File.ReadAllBytes(Path.Combine(folder.FullName, "Xvfb_screen0"));
        int Header(int index) => BinaryPrimitives.ReadInt32BigEndian(picture.AsSpan(4 * index));
        var pixels = MemoryMarshal.Cast<byte, int>(picture.AsSpan(Header(size) + bytesOfColour * Header(colours)));
        return pixels.ToArray().Distinct().Count();
    }

    /// <summary>Where the game's window stands, and whether it fills the screen.</summary>
    public string DescribeWindow()
    {
        using var tool = Start("xwininfo", "-name", "Brindle", "-stats", "-wm");
        return tool.StandardOutput.ReadToEnd();
    }

    public void Click(Vector2 point) => UseDesktop($"{MoveTo(point)} mousedown 1 sleep 0.1 mouseup 1");

    public void Drag(Vector2 from, Vector2 to) =>
        UseDesktop($"{MoveTo(from)} mousedown 1 sleep 0.1 {MoveTo((from + to) / 2)} sleep 0.1 {MoveTo(to)} sleep 0.1 mouseup 1");

    public void Minimise() => UseDesktop("search --name ^Brindle$ windowminimize");

    public void Press(string key) => UseDesktop($"key {key}");

    public void Dispose()
    {
        manager.Kill();
        manager.Dispose();
        // Only an X server that ends by itself removes its socket.
        if (!process.WaitForExit(10_000)) process.Kill();
        process.Dispose();
        folder.Delete(recursive: true);
    }

    static string MoveTo(Vector2 point) =>
        $"mousemove {(displayWidth - Width) / 2 + (int)point.X} {(displayHeight + Height) / 2 - (int)point.Y}";

    void UseDesktop(string commands)
    {
        using var tool = Start("xdotool", commands.Split(' '));
        tool.WaitForExit();
        Assert.Equal(0, tool.ExitCode);
    }

    Process Start(string program, params string[] arguments) =>
        Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, Environment = { ["DISPLAY"] = Display } })!;
}
