/*
 * Builds one message with the state of a player's regions and sends it at login or when the client
 * asks for it. Open regions go in with their best results, the others with their opening time, and
 * a saved match is attached while its region is being listed.
 */
using Halden.Pve;
using Server.Host;

namespace Server.Survival;

/// <summary>Tells a player of his regions and his saved match. Never unasked in a match: the client forgets its region then.</summary>
sealed class SurvivalSync(Regions regions, SavedMatchStore saves, SurvivalResults results)
{
    [AtLogin]
    public void Send(Client client)
    {
        var sync = new OnSyncPveCommand();
        var saved = saves.Find(client.Player);
        foreach (var (region, progress) in regions.Update(client.Player))
        {
            if (progress.IsOpen) sync.regions[region.Id] = Describe(region, progress);
            else sync.openingRegionsTime[region.Id] = progress.OpensAt;
            // Without a saved match the left side is null and equals no region's id.
            if (saved?.RegionId == region.Id) sync.notFinishedMatch = Describe(region, progress, saved);
        }
        // Taken after the loop, because it copies the keys that the loop has filled in.
        sync.openedRegions = [.. sync.regions.Keys];
        client.Send(sync);
    }

    [Answers]
    void Send(ForceSyncPveCommand _, Client client) => Send(client);

    static OnSyncPveCommand.SyncRegionData Describe(Region region, RegionProgress progress)
    {
        var best = progress.Best;
        var map = new OnSyncPveCommand.SyncMapData
        {
            mapId = region.MapId,
            isCompleted = best.IsHeld,
            bestTime = best.Seconds,
            exploredPercent = best.ExploredPercent,
            defeatedCamps = region.Camps(progress, best.FallenCamps)
        };
        return new() { isCompleted = best.IsHeld, maps = [map] };
    }

    /// <summary>
    /// The rewards are only a preview: Earned works them out from the progress so far, and nothing
    /// is granted or stored here.
    /// </summary>
    PvEMatchData Describe(Region region, RegionProgress progress, SavedMatch saved) => new()
    {
        endTime = saved.EndTime,
        regionId = region.Id,
        mapId = region.MapId,
        matchKey = saved.Key,
        deckName = saved.DeckName,
        rewards = results.Earned(region, progress, saved.Score, saved.PaidSeconds),
        inGameTime = saved.Score.Seconds,
        exploredPercent = saved.Score.ExploredPercent,
        defeatedCamps = region.Camps(progress, saved.Score.FallenCamps)
    };
}
