using Halden.Common;
using Halden.Data;
using Server.Combat;
using Server.Players;
using static Halden.Data.RequirementData;

namespace Server.Survival;

/// <summary>Opens the regions of survival to players. No timer runs for it: each request looks at the stored times.</summary>
sealed class Regions(
    RegionCatalogue catalogue, RegionStore store, PlayerStore players, CardStore cards, BattleContent battles,
    TimeProvider time, Random random)
{
    /// <summary>Seconds by which a client's countdown may end before the server's.</summary>
    public const int Grace = 2;

    long Now => time.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>Begins and ends the openings that are due; gives the open regions and the opening ones, in the road's order.</summary>
    public List<(Region Region, RegionProgress Progress)> Update(PlayerId player)
    {
        var known = store.All(player).ToDictionary(progress => progress.RegionId);
        var reached = new List<(Region, RegionProgress)>();
        foreach (var region in catalogue.All)
        {
            var stored = known.GetValueOrDefault(region.Id);
            if (stored == null && !region.Data.requirements.All(IsMet)) continue;
            long latest = Now + (long)(60 * region.Data.delay);
            var progress = stored ?? new(region.Id, latest);
            // The computer's clock was ahead when the region began to open.
            if (!progress.IsOpen && progress.OpensAt > latest) progress = progress with { OpensAt = latest };
            // The camps are also drawn anew when an update has changed their number on the map, or removed a card.
            bool hasCamps = progress.CampCards?.Length == region.CampTiles.Length && progress.CampCards.All(cards.Knows);
            if (progress.OpensAt <= Now + Grace && !hasCamps)
                progress = progress with { CampCards = DrawCampCards(player, region) };
            if (stored == null) store.Add(player, progress);
            else if (progress != stored) store.Save(player, progress);
            reached.Add((region, progress));
        }
        return reached;

        bool IsMet(RequirementData requirement) => requirement.type switch
        {
            RequirementTypeEnum.IsRegionCompleted => known.GetValueOrDefault(requirement.item!)?.Best.IsHeld == true,
            RequirementTypeEnum.MaxRating => players.Get(player).MaxRating >= requirement.count,
            _ => throw new NotSupportedException($"No region can ask for {requirement.type}")
        };
    }

    /// <summary>None for a region that is unknown, closed or still opening.</summary>
    public RegionProgress? FindOpen(PlayerId player, string regionId) =>
        Update(player).Select(entry => entry.Progress).FirstOrDefault(progress => progress.RegionId == regionId && progress.IsOpen);

    public RegionProgress? FindOpening(PlayerId player) =>
        Update(player).Select(entry => entry.Progress).FirstOrDefault(progress => !progress.IsOpen);

    /// <summary>Takes a share off the wait for the region that is opening, if one still is.</summary>
    public void Hasten(PlayerId player, float share)
    {
        if (FindOpening(player) is not { } opening) return;
        store.Save(player, opening with { OpensAt = Now + (long)Math.Round((opening.OpensAt - Now) * (1 - share)) });
    }

    /// <summary>Towers that the player owns, each once as far as they go: a bonus card can't be a spell.</summary>
    string[] DrawCampCards(PlayerId player, Region region)
    {
        string[] towers = [.. cards.All(player).Where(card => card.Level > 0 && battles.Stats(card.Card, 1).IsTower).Select(card => card.Card)];
        random.Shuffle(towers);
        var drawn = new List<string>();
        for (int number = 1; number <= region.CampTiles.Length; number++)
        {
            var wanted = number % 5 == 0 ? CardRarityEnum.Epic : number % 2 == 0 ? CardRarityEnum.Rare : CardRarityEnum.Common;
            var fitting = towers.OrderBy(card => cards.RarityOf(card) > wanted).ThenByDescending(cards.RarityOf);
            drawn.Add(fitting.ThenBy(card => drawn.Count(other => other == card)).First());
        }
        return [.. drawn];
    }
}
