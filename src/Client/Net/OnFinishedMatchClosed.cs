namespace Halden.Net;

/// <summary>The server of a match that is over has closed its connection, or lets nobody in any more.</summary>
public sealed class OnFinishedMatchClosed;
