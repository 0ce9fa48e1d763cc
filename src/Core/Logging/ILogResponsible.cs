namespace Quillfen.Stratum.Logging;

/// <summary>Rewrites messages on their way to the handlers.</summary>
public interface ILogResponsible
{
    Log Log(string tag, LogLevel logLevel, string message);
}
