namespace Quillfen.Kinlay.Common;

/// <summary>Writes to the console, for tools without the game's log. An error throws.</summary>
public sealed class ConsoleKinlayLogger : IKinlayLogger
{
    public void LogDebug(string tag, string message) => Console.WriteLine($"[{tag}] {message}");
    public void LogInfo(string tag, string message) => Console.WriteLine($"[{tag}] {message}");
    public void LogWarning(string tag, string message) => Console.WriteLine($"WARNING!: [{tag}] {message}");
    public void LogError(string tag, string message) => throw new InvalidOperationException($"[{tag}] {message}");
    public void LogException(string tag, string message) => throw new InvalidOperationException($"[{tag}] {message}");
}
