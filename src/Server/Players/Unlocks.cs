/*
 * Works out from the trophy road what a player has opened. Nothing is stored per player: each call
 * filters the steps by MaxRating, so a fall in rating closes nothing.
 */
using Halden.Combat.Arenas;
using Halden.Common;
using Halden.Data;
using Halden.Progression.TrophyRoad;
using Server.Content;
using Server.Host;

namespace Server.Players;

/// <summary>What the trophy road opens at a player's best rating.</summary>
public sealed class Unlocks(PlayerStore players, GameContent content)
{
    readonly PvpRoadStepData[] steps = [.. content.Table<PvpRoadStepData>("trophy_road").Values];

    /// <summary>
    /// All requirements of a step must be met: with counts of 100 and 300 it opens at 300. A step
    /// without requirements is open to everybody.
    /// </summary>
    public IEnumerable<string> Of(Player player, RewardTypeEnum type) =>
        steps.Where(step => step.reqs.All(req => req.count <= player.MaxRating))
            .SelectMany(step => step.GetRewards())
            .Where(item => item.type == type)
            .Select(item => item.item!);

    /// <param name="feature">Of the menu, as "slots".</param>
    public bool Has(PlayerId player, string feature) => Of(players.Get(player), RewardTypeEnum.GameMetaUnlock).Contains(feature);

    [AtLogin(Stage.Belongings), AtHome(Stage.Belongings)]
    public void SendArenas(Client client) =>
        client.Send(new OnSyncArenasCommand { allowedArenas = [.. Of(players.Get(client.Player), RewardTypeEnum.ArenaUnlock)] });
}
