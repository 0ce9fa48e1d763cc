using System.Diagnostics;

namespace Engine;

/// <summary>Lets tools that draw run on machines without a display.</summary>
public static class VirtualScreen
{
    public static bool IsNeeded => OperatingSystem.IsLinux()
        && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")) && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));

    /// <summary>Starts this program again on a virtual screen and returns its exit code.</summary>
    public static int Run(string[] arguments)
    {
        string[] ownScreen = ["-a", "-s", "-screen 0 2000x2000x24"];
        using var program = Process.Start("xvfb-run", [.. ownScreen, .. OwnProgram.Command, .. arguments]);
        program.WaitForExit();
        return program.ExitCode;
    }
}
