using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Progression.Leagues;

/// <summary>All leagues, from the lowest to the highest.</summary>
public sealed class LeagueService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    List<LeagueModel> leagues = [];

    public async Task LoadService(CancellationToken token)
    {
        var dictionary = await gameDictionaryFactory.SpawnAsync<string, LeagueData>("leagues", token);
        leagues = [.. dictionary.Data.OrderBy(entry => entry.Value!.order).Select(entry => new LeagueModel(entry.Key, entry.Value!))];
    }

    public LeagueModel? GetLeague(string id) => leagues.Find(league => league.Id == id);
    public IReadOnlyList<LeagueModel> GetAllLeagues() => leagues;

    /// <summary>The ids of the first ones.</summary>
    public string[] GetLeagues(int count) => [.. leagues.Take(count).Select(league => league.Id)];

    /// <summary>Null after the highest one.</summary>
    public LeagueModel? GetNextLeague(string id) =>
        leagues.OrderBy(league => league.RequiredMaxRating).SkipWhile(league => league.Id != id).Skip(1).FirstOrDefault();
}
