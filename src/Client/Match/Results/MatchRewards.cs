using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Inventory;

namespace Halden.Match.Results;

/// <summary>All that a match has brought, sorted for the results.</summary>
/// <param name="Groups">One tile shows one group: equal things from the same batch. Bonuses come after the rest, tokens last.</param>
public sealed record MatchRewards(ItemData[][] Groups, int PvpShopExp, int Rating)
{
    /// <summary>Takes the match's rewards out of the queue and adds them to what the player owns.</summary>
    public static MatchRewards Pull(RewardsController rewards, UserInventoryController inventory)
    {
        var batches = new List<ItemData[]>();
        while (rewards.PullMatchRewards(out var items))
        {
            inventory.AddKeptItems(items);
            batches.Add(items);
        }
        return Of(batches);
    }

    public static MatchRewards Of(IReadOnlyCollection<ItemData[]> batches) =>
        new([.. batches.SelectMany(Group).OrderBy(group => group[0].currencyItem == CurrencyTypeEnum.CasinoToken)],
            Sum(batches, RewardTypeEnum.PvpShopExp), Sum(batches, RewardTypeEnum.Rating));

    static IEnumerable<ItemData[]> Group(ItemData[] batch) =>
        from item in batch
        where item.type is not (RewardTypeEnum.Unknown or RewardTypeEnum.PvpShopExp or RewardTypeEnum.Rating)
        group item by item.sourceType == RewardSourceEnum.MatchBonus into source
        orderby source.Key
        from type in source.GroupBy(item => item.type)
        from same in type.GroupBy(item => item.item)
        select same.ToArray();

    static int Sum(IEnumerable<ItemData[]> batches, RewardTypeEnum type) =>
        batches.SelectMany(batch => batch).Where(item => item.type == type).Sum(item => item.count);
}
