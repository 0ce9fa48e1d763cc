namespace Quillfen.Kinlay.Common;

/// <summary>Where a client runs, as the account service counts them.</summary>
public enum Platform
{
    UNKNOWN = 0,
    CANVAS = 1,
    EXTCANVAS = 2,
    IOS = 4,
    ANDROID = 8,
    WINMOBILE = 16,
    AMAZONE = 32,
    DESKTOP = 64,
}

public enum Distribution
{
    UNKNOWN = 0,
    NATIVE = 1,
    VIBER = 2,
}
