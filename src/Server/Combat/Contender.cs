using Halden.Common;
using Server.Combat.Bot;

namespace Server.Combat;

/// <summary>A player as he enters a battle: with his deck and his levels.</summary>
/// <param name="NexusLevel">The level of the nexus and of all else that the map gives him.</param>
public sealed record Contender(PlayerId Player, IReadOnlyList<string> Deck, int NexusLevel, Func<string, int> CardLevel)
{
    /// <summary>A lesson needs its cards in their order.</summary>
    public bool IsDeckShuffled { get; init; } = true;
    /// <summary>Whom the server plays as; none for a human.</summary>
    public Character? Character { get; init; }
}
