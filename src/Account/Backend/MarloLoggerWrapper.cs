/*
 * Forwards each line from the account library to the shared log manager at the level of the same
 * name, keeping the library's own tag, so these lines are not filed under MarloHelper.LOG_TAG.
 */
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.Logging;

namespace Quillfen.Kinlay.Backend;

/// <summary>Takes the account library's lines to the game's log.</summary>
public sealed class MarloLoggerWrapper : IKinlayLogger
{
    public void LogDebug(string tag, string message) => LogManager.Instance.Log(tag, LogLevel.Debug, message);
    public void LogInfo(string tag, string message) => LogManager.Instance.Log(tag, LogLevel.Info, message);
    public void LogWarning(string tag, string message) => LogManager.Instance.Log(tag, LogLevel.Warning, message);
    public void LogError(string tag, string message) => LogManager.Instance.Log(tag, LogLevel.Error, message);
    public void LogException(string tag, string message) => LogManager.Instance.Log(tag, LogLevel.Exception, message);
}
