using Quillfen.Stratum.Logging;

namespace Quillfen.Kinlay.Common;

/// <summary>Writes to the program's log.</summary>
public sealed class EngineKinlayLogger : IKinlayLogger
{
    public void LogDebug(string tag, string message) => LogInfo(tag, message);
    public void LogInfo(string tag, string message) => EngineConsole.Log($"[{tag}] {message}");
    public void LogWarning(string tag, string message) => EngineConsole.LogWarning($"[{tag}] {message}");
    public void LogError(string tag, string message) => EngineConsole.LogError($"[{tag}] {message}");
    public void LogException(string tag, string message) => LogError(tag, message);
}
