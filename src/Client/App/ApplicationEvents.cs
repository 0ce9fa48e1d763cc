namespace Halden.App;

/// <summary>The window gets or loses the focus. Raised right before <see cref="OnAppFocus"/>, for those who must be first.</summary>
public sealed record OnAppFocusPre(bool HasFocus);

public sealed record OnAppFocus(bool HasFocus);

public sealed class OnApplicationQuit;

/// <summary>The player's state has arrived, at a start or restart; the menu is about to load.</summary>
public sealed class OnSyncCompleted;
