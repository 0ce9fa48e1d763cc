using Halden.Common;

namespace Server.Combat;

/// <summary>Who fights: with which cards, at which levels.</summary>
public sealed record Contender(PlayerId Player, IReadOnlyList<string> Deck, int NexusLevel, Func<string, int> CardLevel);
