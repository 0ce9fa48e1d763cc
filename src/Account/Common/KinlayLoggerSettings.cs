namespace Quillfen.Kinlay.Common;

public sealed class KinlayLoggerSettings
{
    public bool ShouldDebug { get; set; } = true;
    public bool ShouldTrace { get; set; } = true;
    /// <summary>Whether errors are logged as errors. Otherwise they are only traced.</summary>
    public bool ShouldThrow { get; set; } = true;
    public bool WarningsAsErrors { get; set; }
    public string Tag { get; set; } = "Kinlay►";

    public bool LogsEnabled
    {
        set
        {
            ShouldThrow = value;
            ShouldTrace = value;
            ShouldDebug = value;
            WarningsAsErrors = !value;
        }
    }
}
