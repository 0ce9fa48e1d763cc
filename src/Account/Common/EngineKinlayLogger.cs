namespace Quillfen.Kinlay.Common;

/// <summary>Writes to the program's own output.</summary>
public sealed class EngineKinlayLogger : IKinlayLogger
{
    public void LogDebug(string tag, string message) => Console.WriteLine($"[{tag}] {message}");
    public void LogInfo(string tag, string message) => Console.WriteLine($"[{tag}] {message}");
    public void LogWarning(string tag, string message) => Console.WriteLine($"[{tag}] {message}");
    public void LogError(string tag, string message) => Console.Error.WriteLine($"[{tag}] {message}");
    public void LogException(string tag, string message) => Console.Error.WriteLine($"[{tag}] {message}");
}
