namespace Halden.App;

/// <summary>The window gets or loses the focus. Raised right before <see cref="OnAppFocus"/>, for those who must be first.</summary>
public sealed record OnAppFocusPre(bool HasFocus);

public sealed record OnAppFocus(bool HasFocus);

/// <summary>A pause begins or ends. That of a machine that slept is known only afterwards, so both come at its end.</summary>
public sealed record OnAppPause(bool PauseStatus);

public sealed class OnApplicationQuit;

/// <summary>The player's state has arrived, at a start or restart; the menu is about to load.</summary>
public sealed class OnSyncCompleted;
