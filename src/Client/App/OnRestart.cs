namespace Halden.App;

/// <summary>The game begins anew without a new process. Whoever holds something of the old session lets it go.</summary>
public sealed class OnRestart;
