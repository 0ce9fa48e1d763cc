using Halden.Scenarios;
using Server.Combat;
using Server.Content;

namespace Server.Missions;

/// <summary>The missions that the server has a script for. A script that nobody could finish keeps it from starting.</summary>
sealed class MissionCatalogue
{
    readonly Dictionary<string, Mission> missions;

    public MissionCatalogue(GameContent files, BattleContent content)
    {
        var known = files.Table<MissionData>("missions");
        missions = files.Section<Dictionary<string, MissionRules>>("missions")
            .ToDictionary(entry => entry.Key, entry => new Mission(entry.Key, known[entry.Key].mapId, entry.Value));
        foreach (var mission in missions.Values) mission.Check(content);
    }

    public Mission? Find(string id) => missions.GetValueOrDefault(id);
}
