using Halden.Data;
using Halden.Progression.TrophyRoad;
using Server.Content;

namespace Server.Players;

/// <summary>What the trophy road opens at a player's best rating.</summary>
public sealed class Unlocks(GameContent content)
{
    readonly PvpRoadStepData[] steps = [.. content.Table<PvpRoadStepData>("trophy_road").Values];

    public IEnumerable<string> Of(Player player, RewardTypeEnum type) =>
        steps.Where(step => step.reqs.All(req => req.count <= player.MaxRating)).SelectMany(step => step.GetRewards()).Where(item => item.type == type).Select(item => item.item!);
}
