namespace Halden.Cards.PlayerLevelUp;

/// <summary>The experience that the top bar shows has crossed a level.</summary>
public sealed class OnPlayerNewLevel;
