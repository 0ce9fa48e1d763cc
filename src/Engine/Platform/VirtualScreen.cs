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
        var start = new ProcessStartInfo("xvfb-run", ["-a", "-s", "-screen 0 2000x2000x24", Environment.ProcessPath!]);
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet") start.ArgumentList.Add(Environment.GetCommandLineArgs()[0]);
        foreach (string argument in arguments) start.ArgumentList.Add(argument);
        using var program = Process.Start(start)!;
        program.WaitForExit();
        return program.ExitCode;
    }
}
