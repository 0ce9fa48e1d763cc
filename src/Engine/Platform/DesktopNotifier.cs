using System.Diagnostics;

namespace Engine;

/// <summary>The desktop's own notifications.</summary>
public static class DesktopNotifier
{
    const string program = "notify-send";

    /// <summary>What shows a title and a message; null on a system without the program for it.</summary>
    public static Action<string, string>? Find(string application, string iconPath)
    {
        string? path = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
            .Where(Path.IsPathRooted).Select(folder => Path.Combine(folder, program)).FirstOrDefault(File.Exists);
        if (path == null) return null;
        return (title, message) => Process.Start(path, ["--app-name", application, "--icon", iconPath, "--", title, message]).Dispose();
    }
}
