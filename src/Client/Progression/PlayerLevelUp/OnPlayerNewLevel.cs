namespace Halden.Progression.PlayerLevelUp;

/// <summary>The experience that the top bar shows has crossed a level.</summary>
public sealed class OnPlayerNewLevel;
