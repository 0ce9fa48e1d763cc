namespace Halden.Ui;

/// <summary>The values that the top bar shows while a window owns it.</summary>
public enum TopBarModeEnum
{
    Default,
    Level,
    CasinoToken,
    PvpShop,
}
