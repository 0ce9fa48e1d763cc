using Halden.Cards.Chests;
using Halden.Data;
using Halden.Developer.Commands;
using Halden.Progression.TrophyRoad;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Developer;

/// <summary>Gives the sender money, cards and chests.</summary>
sealed class RewardCheats(
    Rewards rewards, CardStore cards, PlayerStore players, Profiles profiles, ProfileCheats profileCheats, GameContent content)
{
    const int largestCount = 1_000_000, mostChests = 10;

    readonly Dictionary<string, ChestsData> chests = content.Table<ChestsData>("chests");

    /// <summary>Chests are opened at home. All else counts at once, without a window, wherever the player is.</summary>
    [Answers, DeveloperOnly]
    void Apply(DebugApplyRewardsCommand command, Client client)
    {
        foreach (var item in command.rewards) Check(item);
        ItemData[] wantedChests = [.. command.rewards.Where(item => item.type == RewardTypeEnum.Chest)];
        if (wantedChests.Sum(chest => (long)chest.count) > mostChests) throw new Refusal($"At most {mostChests} chests at a time");

        // The client has these already, also those that the card can't use.
        ItemData[] copies =
        [
            .. command.rewards.Where(item => item is { type: RewardTypeEnum.CardExp, source: DebugApplyRewardsCommand.Mirrored }),
        ];
        foreach (var item in copies) cards.AddCopies(client.Player, item.item!, item.count);
        var granted = rewards.Grant(client.Player, [.. command.rewards.Except(wantedChests).Except(copies)]);
        Rewards.Credit(client, [.. granted.Where(item => item.source != DebugApplyRewardsCommand.Mirrored)]);
        if (wantedChests.Length == 0) return;
        if (client.IsAtHome) rewards.Give(client, wantedChests);
        else rewards.GiveAtHome(client.Player, wantedChests);
    }

    /// <summary>No sync of the cards goes with it: the client is upgrading them meanwhile, and the sync would take that back.</summary>
    [Answers, DeveloperOnly]
    void UnlockCards(DebugCardsUnlockCommand _, Client client)
    {
        var unlocks = cards.All(client.Player)
            .Where(card => !card.IsOpen)
            .Select(card => new ItemData(RewardTypeEnum.CardUnlock, 1) { item = card.Card });
        Rewards.Credit(client, rewards.Grant(client.Player, [.. unlocks]));

        // The client keeps a card locked until the best rating has reached it, too.
        int needed = RatingOfLastCard();
        if (players.Get(client.Player).MaxRating >= needed) return;
        profileCheats.SetMaxRating(client, needed);
        profiles.Send(client);
    }

    int RatingOfLastCard() =>
        content.Table<PvpRoadStepData>("trophy_road").Values
            .Where(step => step.GetRewards().Any(item => item.type == RewardTypeEnum.CardUnlock))
            .Max(step => step.RequiredRating);

    void Check(ItemData? item)
    {
        bool isKnown = item?.type switch
        {
            RewardTypeEnum.Currency => item.currencyItem != CurrencyTypeEnum.Unknown,
            RewardTypeEnum.CardExp => item.item != null, // The store refuses an unknown card.
            RewardTypeEnum.Chest => chests.ContainsKey(item.item ?? ""),
            _ => false,
        };
        if (!isKnown) throw new Refusal($"'{item?.item}' can't be given");
        if (item!.count is < 1 or > largestCount) throw new Refusal($"A count is from 1 to {largestCount}, not {item.count}");
    }
}
