using Halden.Common;

namespace Halden.Match;

/// <summary>What the players can spend, as the server says.</summary>
public sealed class ManaController
{
    readonly Dictionary<PlayerId, int> players = [];

    public int MaxMana { get; set; } = 10;

    public int GetManaAmount(PlayerId player) => players.GetValueOrDefault(player);
    public void SetManaAmount(PlayerId player, int amount) => players[player] = Math.Clamp(amount, 0, MaxMana);
}
