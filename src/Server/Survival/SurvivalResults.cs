using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Server.Host;
using Server.Matches;
using Server.Players;

namespace Server.Survival;

/// <summary>Counts each survival match once: when it is decided, or when it has run out and is claimed.</summary>
sealed class SurvivalResults(
    RegionCatalogue catalogue, Regions regions, RegionStore store, SavedMatchStore saves, CardStore cards, Rewards rewards,
    Matches.Matches matches, TimeProvider time)
{
    public MatchOutcome Settle(SurvivalMatch match)
    {
        var score = SiegeScore.Of(match.Siege);
        var result = match.Battle.Result!;
        var finish = new OnMatchFinishCommand
        {
            matchKey = match.Seat.Key,
            winnerId = result.Winner!.Player,
            reason = result.Reason.ToString().ToLowerInvariant(),
            reasonCode = (int)result.Reason,
            inGameTime = score.Seconds,
            unfoggedPercent = score.ExploredPercent
        };
        var destroy = new OnPveMatchDestroyCommand { result = score.IsHeld ? MatchResultEnum.Win : MatchResultEnum.Lose };
        var earned = Count(match.Seat.Player, match.RegionId, score, match.PaidSeconds);
        saves.Delete(match.Seat.Player);
        return new(earned, finish, destroy);
    }

    /// <summary>What a match brings: coins for its minutes each time, and each goal's reward the first time.</summary>
    /// <param name="paidSeconds">Of the match's time, when it has been claimed before and went on.</param>
    public ItemData[] Earned(Region region, RegionProgress progress, SiegeScore score, int? paidSeconds = null)
    {
        var earned = new List<ItemData>();
        void Earn(RewardSourceEnum source, ItemData item)
        {
            item.source = source.ToDataName();
            if (item.count > 0) earned.Add(item);
        }

        if (score.IsHeld && !progress.Best.IsHeld)
            foreach (var item in region.Data.surviveRewards) Earn(RewardSourceEnum.SurvivalSurvive, Copy(item));
        if (score.IsExplored && !progress.Best.IsExplored)
            Earn(RewardSourceEnum.SurvivalExplore, new(CurrencyTypeEnum.Soft, region.Rules.coinsForExploring));
        foreach (var camp in region.Camps(progress, score.FallenCamps.Except(progress.Best.FallenCamps)))
            Earn(RewardSourceEnum.SurvivalCamps, new(camp.cardId, catalogue.Rules.campCopies[cards.RarityOf(camp.cardId.Value!)]));
        Earn(RewardSourceEnum.SurvivalTime, new(CurrencyTypeEnum.Soft, (score.Seconds / 60 - (paidSeconds ?? 0) / 60) * region.Rules.coinsAMinute));
        return [.. earned];
    }

    /// <summary>No sync goes with it: the client's results still need the saved match and the progress before it.</summary>
    [Answers]
    void Claim(GetPveRewardsCommand command, Client client)
    {
        if (saves.Find(client.Player) is not { } saved || saved.Key != command.matchKey) throw new Refusal("There is no such match");
        bool hasRunOut = saved.EndTime <= time.GetUtcNow().ToUnixTimeSeconds() + Regions.Grace;
        if (!hasRunOut || matches.Of(client.Player) is SurvivalMatch) throw new Refusal("The match can still be played");
        Rewards.Show(client, Count(client.Player, saved.RegionId, saved.Score, saved.PaidSeconds));
        saves.MarkPaid(client.Player, saved.Score.Seconds);
    }

    /// <summary>Stores the progress, and grants the rewards.</summary>
    ItemData[] Count(PlayerId player, string regionId, SiegeScore score, int? paidSeconds)
    {
        if (regions.FindOpen(player, regionId) is not { } progress) return [];
        store.Save(player, progress with { Best = progress.Best.With(score) });
        regions.Update(player); // The wait for the next region begins now.
        return rewards.Grant(player, Earned(catalogue.Find(regionId)!, progress, score, paidSeconds));
    }

    static ItemData Copy(ItemData item) =>
        item.type == RewardTypeEnum.Currency ? new(item.currencyItem, item.count) : new(item.type, item.count) { item = item.item };
}
