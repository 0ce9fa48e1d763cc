namespace Halden.Ui;

/// <summary>The layers of windows; a higher one is drawn over the lower ones.</summary>
public enum UILayerEnum
{
    None = 0,
    Bubbles = 10,
    Main = 20,
    Windows = 30,
    Foreground = 40,
    Popups = 42,
    Tooltips = 45,
    Tutorial = 47,
    Load = 50,
    Oops = 60,
    HardUpdate = 70,
    Debug = 80,
}
