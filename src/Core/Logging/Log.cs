namespace Quillfen.Stratum.Logging;

/// <param name="DoLog">Has no effect: a message always reaches the handlers.</param>
public readonly record struct Log(bool DoLog, string Tag, LogLevel LogLevel, string Message)
{
    public static readonly Log None = new(false, "", LogLevel.Undefined, "");
}
