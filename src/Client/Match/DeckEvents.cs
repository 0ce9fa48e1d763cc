using Halden.Common;

namespace Halden.Match;

/// <summary>The hand, the pile or the bonus card of a player is another one.</summary>
public sealed record OnPlayerDeckChanged(PlayerId PlayerId);

/// <summary>Another card is selected, or none.</summary>
public sealed class OnSelectedSlotChanged;
