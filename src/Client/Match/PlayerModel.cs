using Halden.Common;

namespace Halden.Match;

/// <summary>One of the two who fight a match.</summary>
/// <param name="Deck">As far as the client knows it: the opponent's is always empty.</param>
public sealed record PlayerModel(PlayerId PlayerId, string Nickname, int Rating, CardId[] Deck)
{
    /// <summary>How many units the player may field; negative while there is no such limit.</summary>
    public int MobCapacity { get; private set; } = -1;

    public void SetMobCapacity(int capacity) => MobCapacity = capacity;
}
