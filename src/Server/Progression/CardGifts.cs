using Halden.Common;
using Halden.Data;
using Halden.Progression.TrophyRoad;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Progression;

/// <summary>
/// Gives players the cards that they should have by now and lack: those of a league that they have just reached, and those that an
/// update has put into the first deck or onto the part of the trophy road that lies behind them.
/// </summary>
sealed class CardGifts(CardStore cards, PlayerStore players, RoadClaims claims, Rewards rewards, GameContent content)
{
    readonly Dictionary<string, PvpRoadStepData> steps = content.Table<PvpRoadStepData>("trophy_road");

    [AtLogin(Stage.Gifts, Order = 1), AtHome(Stage.Gifts, Order = 1)]
    void Give(Client client) => rewards.Give(client, Missing(client.Player));

    /// <summary>For a cheat, which passes many leagues at once: their cards come without a window for each.</summary>
    public void GiveUnseen(Client client) => Rewards.Credit(client, rewards.Grant(client.Player, Missing(client.Player)));

    ItemData[] Missing(PlayerId player)
    {
        var due = CardsOfRoad(player).Concat(content.Rules.newPlayer.deck).ToHashSet();
        var missing = cards.All(player).Where(card => !card.IsOpen && due.Contains(card.Card));
        return [.. missing.SelectMany(card => RoadClaims.WithFirstCopy(new(RewardTypeEnum.CardUnlock, 1) { item = card.Card }))];
    }

    /// <summary>A league brings its cards by itself, a step only when it is claimed.</summary>
    IEnumerable<string?> CardsOfRoad(PlayerId player)
    {
        int best = players.Get(player).MaxRating;
        var claimed = claims.Of(player);
        return steps
            .Where(step => step.Value.stepType == PvpRoadStepData.StepTypeEnum.League
                ? step.Value.RequiredRating <= best
                : claimed.Contains(step.Key))
            .SelectMany(step => step.Value.GetRewards())
            .Where(item => item.type == RewardTypeEnum.CardUnlock)
            .Select(item => item.item);
    }
}
