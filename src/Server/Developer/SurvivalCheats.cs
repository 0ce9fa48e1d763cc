/*
 * Rewrites the stored progress of a player on the survival road, then syncs it to the client. Each
 * command is refused during a survival match, before anything is stored or deleted. Regions are
 * taken in the catalogue's order, so progress is a count of regions from its beginning.
 */
using Halden.Common;
using Halden.Developer.Commands;
using Server.Host;
using Server.Survival;

namespace Server.Developer;

/// <summary>Moves the sender along the survival road.</summary>
sealed class SurvivalCheats(
    RegionCatalogue catalogue, Regions regions, RegionStore store, SavedMatchStore saves, SurvivalSync sync,
    Matches.Matches matches, TimeProvider time)
{
    long Now => time.GetUtcNow().ToUnixTimeSeconds();

    [Answers, DeveloperOnly]
    void OpenAll(DebugPvEOpenAllRegions _, Client client)
    {
        RefuseInSiege(client);
        foreach (var region in catalogue.All) Open(client.Player, region);
        sync.Send(client);
    }

    [Answers, DeveloperOnly]
    void SkipWait(DebugPvESkipOpenRegionTime _, Client client)
    {
        RefuseInSiege(client);
        if (regions.FindOpening(client.Player) == null) throw new Refusal("No region is opening");
        regions.Hasten(client.Player, share: 1);
        sync.Send(client);
    }

    [Answers, DeveloperOnly]
    void SetProgress(DebugPvESetProgressCommand command, Client client)
    {
        // The index serves as a count: with 5 regions, 2 makes the first two held and deletes the
        // other three, 0 deletes all and 5 deletes none.
        int held = command.regionIndex;
        if (held < 0 || held > catalogue.All.Count) throw new Refusal($"Progress is from 0 to {catalogue.All.Count}, not {held}");
        Reset(client, held);
        sync.Send(client);
    }

    [Answers, DeveloperOnly]
    void Reset(DebugPvEResetCommand _, Client client) => Reset(client, held: 0);

    /// <summary>The first regions count as held, and keep what was won in them. The others and the saved match are forgotten.</summary>
    void Reset(Client client, int held)
    {
        RefuseInSiege(client);
        saves.Delete(client.Player);
        foreach (var region in catalogue.All.Skip(held)) store.Delete(client.Player, region.Id);
        foreach (var region in catalogue.All.Take(held))
        {
            var progress = Open(client.Player, region);
            // Only these two values of the best result are replaced, with the region's full length
            // as the time survived; the rest stays as it was.
            store.Save(client.Player, progress with { Best = progress.Best with { IsHeld = true, Seconds = region.Length } });
        }
    }

    RegionProgress Open(PlayerId player, Region region)
    {
        // A region that is already open is returned untouched, which keeps its results. Any other
        // gets a new record that opens now, and is read back through the same lookup.
        if (regions.FindOpen(player, region.Id) is { } open) return open;
        store.Save(player, new(region.Id, OpensAt: Now));
        return regions.FindOpen(player, region.Id)!;
    }

    /// <summary>A sync would make the client forget the region that it fights in.</summary>
    void RefuseInSiege(Client client)
    {
        if (matches.Of(client.Player) is SurvivalMatch) throw new Refusal("Leave the survival match first");
    }
}
