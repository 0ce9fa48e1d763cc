namespace Halden.Cards;

/// <summary>The arrows of all progress bars begin anew, so that they bob in step.</summary>
public sealed class OnSyncCardProgressBars;
