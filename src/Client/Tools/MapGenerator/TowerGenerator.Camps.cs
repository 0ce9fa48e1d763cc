/*
 * Gives the regions in OtherRegions a fort each, where a free cell exists, and spends each
 * region's power on towers near it. AddedFortes picks the fort's cell, BuildCamp draws cells from
 * BuildArea and kinds from the settings, and both write to the shared towers grid. A camp is
 * stored as cell indices with the fort first, which the energy line preview relies on. The draws
 * share one seeded random, so changing their order changes the map.
 */
using Halden.Combat.Maps;
using Quillfen.Stratum.Logging;

namespace Halden.Tools.MapGenerator;

public sealed partial class TowerGenerator
{
    void FillTowers() => AddedFortes(OtherRegions);

    void AddedFortes(IEnumerable<Region> campRegions)
    {
        foreach (var region in campRegions)
        {
            // Cells next to the start point come first; the whole region is searched only when
            // none of them is free.
            var places = map.Square(new(region.StartPoint.X - 1, region.StartPoint.Y - 1), margin: 0, size: 2).Where(IsFree).ToList();
            if (places.Count == 0) places = region.regionPoints.FindAll(IsFree);
            if (places.Count == 0) EngineConsole.LogWarning("Can't create fortes");
            else camps.Add([.. BuildCamp(region, random.AnyButLast(places)).Select(cell => map.IndexOf(cell))]);
        }
    }

    /// <summary>Places the fort, and towers around it until the region's power is spent; gives their cells.</summary>
    List<MapCell> BuildCamp(Region region, MapCell fort)
    {
        var settings = randomMapSettings;
        towers.Set(fort, fortValue);
        Forbid(fort);
        List<MapCell> camp = [fort];
        int budget = settings.fortPower.For(region), barracksLeft = settings.amountBarracks.For(region);
        while (budget >= 1)
        {
            var area = BuildArea(camp);
            if (area.Count == 0)
            {
                EngineConsole.LogWarning($"Can't found points for tower {fort}");
                break;
            }
            var cell = random.AnyButLast(area);
            Forbid(map.Square(cell, Math.Max(0, settings.minTowerDistance)));

            // With 10 power and a limit of 4, towers of 4 and 4 leave 2, so the next may have at
            // most 2.
            int mostPower = Math.Min(budget, settings.cardPower.For(region));
            var kinds = Array.FindAll(settings.towers, kind => kind.power <= mostPower && (barracksLeft > 0 || !kind.isBarrack));
            if (kinds.Length == 0) break;
            var chosen = random.Any(kinds);
            towers.Set(cell, EntityValueOf(chosen));
            camp.Add(cell);
            budget -= chosen.power;
            if (chosen.isBarrack) barracksLeft--;
        }
        return camp;
    }

    /// <summary>The free cells around the fort; when there are none, those around the camp's towers.</summary>
    List<MapCell> BuildArea(List<MapCell> camp)
    {
        IEnumerable<MapCell> FreeAround(MapCell cell) => map.Square(cell, randomMapSettings.nexusBuildArea + 1).Where(IsFree);

        // The order matters to the seeded draw: cells found as A, B, A, C around the towers become
        // B, A, C.
        var area = FreeAround(camp[0]).ToList();
        // A cell near several towers stands where it was found last.
        return area.Count > 0 ? area : [.. camp.SelectMany(FreeAround).Reverse().Distinct().Reverse()];
    }

    int EntityValueOf(TowerSettings kind)
    {
        // Values start at 1 because 0 is an empty cell; an unknown id gives -1 and so 0.
        int place = Array.FindIndex(randomMapSettings.entityIds, entity => entity.Id.Value == kind.id);
        if (place < 0) EngineConsole.LogError("Tower " + kind.id + " not found in randomMapSettings.entityIds");
        return place + 1;
    }
}
