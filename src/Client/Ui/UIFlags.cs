namespace Halden.Ui;

/// <summary>How a window behaves towards the others and the top bar.</summary>
[Flags]
public enum UIFlags
{
    None = 0,
    /// <summary>The top bar is visible while this window owns it.</summary>
    TopBar = 1,
    /// <summary>The window never owns the top bar; the bar lies under it.</summary>
    IgnoreTopBar = 2,
    /// <summary>Puts the other windows of its layer aside while it is shown.</summary>
    StashPrevious = 4,
    /// <summary>Closes the other windows of its layer when it is loaded.</summary>
    CloseAlready = 8,
    /// <summary>Loads without the busy sign.</summary>
    NoThrobber = 16,
    /// <summary>Opens with the motion of popups.</summary>
    Animation = 32,
}
