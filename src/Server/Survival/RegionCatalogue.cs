/*
 * Joins each region's table entry with its rules, match length and camps once, at construction;
 * Regions then walks All, whose order becomes that of its own results.
 */
using Halden.Data;
using Halden.Pve;
using Server.Combat;
using Server.Content;

namespace Server.Survival;

sealed class RegionCatalogue
{
    public RegionCatalogue(GameContent content, BattleContent battles)
    {
        Rules = content.Section<SurvivalRules>("survival");
        var lengths = battles.Settings.matchSettings[MatchModeSettingsEnum.PvE].matchDurations!;
        foreach (var (id, data) in content.Table<PveRegionData>("pve_regions"))
        {
            var map = data.mapIds[0];
            var camps = battles.Map(map.mapId).Camps ?? [];
            // A camp's first cell stands for it; a map without camps gives an empty array.
            All.Add(new(id, data, Rules.regions[id], lengths[map.matchDurationType], [.. camps.Select(camp => camp[0])]));
        }
    }

    public SurvivalRules Rules { get; }
    public List<Region> All { get; } = [];

    public Region? Find(string id) => All.Find(region => region.Id == id);
}
