using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Sync;
using Quillfen.Stratum.Data;

namespace Halden.Scenarios;

/// <summary>The missions and the lessons of the menu.</summary>
public sealed class ScenarioService : IService
{
    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly StaticFileController staticFileController = null!;

    List<MissionModel> missions = [];
    List<TutorialModel> tutorials = [];

    public async Task LoadService(CancellationToken token)
    {
        missions = [.. (await gameDictionaryFactory.SpawnAsync<string, MissionData>("missions", token)).Records().Select(data => new MissionModel(data))];
        var data = dataParser.Parse<TutorialsData>(await staticFileController.GetLocalFile("dict", "tutorials.json", token))!;
        tutorials = [.. data.tutorials.Select(tutorial => new TutorialModel(tutorial))];
    }

    public IReadOnlyList<MissionModel> GetMissions() => missions;
    public MissionModel? GetMission(string missionId) => missions.Find(mission => mission.Id == missionId);
    public IReadOnlyList<TutorialModel> GetTutorials() => tutorials;
}
