using Halden.Common;

namespace Halden.Match;

/// <summary>A player's hand, pile or bonus card has changed.</summary>
public sealed record OnPlayerDeckChanged(PlayerId PlayerId);

/// <summary>Another card is selected, or none.</summary>
public sealed class OnSelectedSlotChanged;
