using System.Buffers.Binary;
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Tests;

/// <summary>A screen that nobody sees, with a mouse of its own. Points count from the lower left corner, as in the game.</summary>
sealed class XServer : IDisposable
{
    public const int Width = 540, Height = 960;
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("screen");
    readonly Process process;

    public XServer()
    {
        // It picks a free number, keeps its picture in a file and ends with its last window.
        string[] arguments = ["-displayfd", "1", "-terminate", "-screen", "0", $"{Width}x{Height}x24", "-fbdir", folder.FullName];
        process = Process.Start(new ProcessStartInfo("Xvfb", arguments) { RedirectStandardOutput = true })!;
        Display = $":{process.StandardOutput.ReadLine()}";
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

    public void Click(Vector2 point) => UseMouse($"{MoveTo(point)} click 1");

    public void Drag(Vector2 from, Vector2 to) =>
        UseMouse($"{MoveTo(from)} mousedown 1 sleep 0.1 {MoveTo((from + to) / 2)} sleep 0.1 {MoveTo(to)} sleep 0.1 mouseup 1");

    public void Dispose()
    {
        // Only an X server that ends by itself removes its socket.
        if (!process.WaitForExit(10_000)) process.Kill();
        process.Dispose();
        folder.Delete(recursive: true);
    }

    static string MoveTo(Vector2 point) => $"mousemove {(int)point.X} {Height - (int)point.Y}";

    void UseMouse(string commands)
    {
        using var mouse = Process.Start(new ProcessStartInfo("xdotool", commands) { Environment = { ["DISPLAY"] = Display } })!;
        mouse.WaitForExit();
        Assert.Equal(0, mouse.ExitCode);
    }
}
