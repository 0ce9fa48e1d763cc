using Halden.Pve;
using Server.Combat.Modes;

namespace Server.Survival;

/// <summary>A region of survival, put together from all the files that say something of it.</summary>
/// <param name="Length">Seconds that must be held.</param>
/// <param name="CampTiles">The cell of each camp's fort.</param>
sealed record Region(string Id, PveRegionData Data, SurvivalRules.RegionRules Rules, int Length, int[] CampTiles)
{
    public string MapId => Data.mapIds[0].mapId;
    /// <summary>How long a match that was left is kept.</summary>
    public long SaveSeconds => Data.mapIds[0].matchSaveTime;

    public SiegePlan Plan(IReadOnlyList<string> campCards) => new(MapId, Length, Rules.enemyLevel, campCards);

    /// <summary>Some of the camps of an open region, each with the card that it gives this player.</summary>
    public DefeatedCampsData[] Camps(RegionProgress progress, IEnumerable<int> tiles) =>
    [
        .. CampTiles.Zip(progress.CampCards!, (tile, card) => new DefeatedCampsData { tile = tile, cardId = new(card) })
            .Where(camp => tiles.Contains(camp.tile))
    ];
}
