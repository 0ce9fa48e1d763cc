namespace Quillfen.Kinlay.Common;

public interface IKinlayLogger
{
    void LogDebug(string tag, string message);
    void LogInfo(string tag, string message);
    void LogWarning(string tag, string message);
    void LogError(string tag, string message);
    void LogException(string tag, string message);
}
