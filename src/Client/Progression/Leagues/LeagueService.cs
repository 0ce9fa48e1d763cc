using Engine;
using Halden.App;
using Halden.Data;
using Halden.Net;

namespace Halden.Progression.Leagues;

/// <summary>All leagues, from the lowest to the highest, and their leaderboards.</summary>
public sealed class LeagueService : IService, IInitializable, IDisposable
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    // A request that was cancelled stays until its reply has come, so that the reply answers no other.
    readonly List<Request> requests = [];
    List<LeagueModel> leagues = [];

    public void Initialize() => commandServer.RegisterHandler<OnLeaderBoardCommand>(OnLeaderBoardCommand);
    public void Dispose() => commandServer.UnregisterHandler<OnLeaderBoardCommand>(OnLeaderBoardCommand);

    public async Task LoadService(CancellationToken token)
    {
        // Nobody answers what was asked before a restart.
        requests.Clear();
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

    /// <summary>The leaderboard in the server's order. Each call asks anew.</summary>
    public async Task<ListUserModel[]> GetLeagueUsers(string leagueId, CancellationToken token)
    {
        if (!await commandServer.SendCommandAndForget(new GetLeaderBoardCommand { leagueId = leagueId }, token))
            throw new InvalidOperationException($"The leaderboard of '{leagueId}' can't be asked for");
        var request = new Request(leagueId, new());
        requests.Add(request);
        using var cancelling = token.Register(() => request.Reply.TrySetCanceled(token));
        var reply = await request.Reply.Task;
        var users = reply.users ?? throw new InvalidDataException($"The leaderboard of '{leagueId}' has no list");
        return [.. users.Select(user => new ListUserModel(user.userId, user.position))];
    }

    void OnLeaderBoardCommand(OnLeaderBoardCommand reply)
    {
        if (requests.Find(request => request.LeagueId == reply.leagueId) is not { } answered) return;
        requests.Remove(answered);
        answered.Reply.TrySetResult(reply);
    }

    sealed record Request(string LeagueId, TaskCompletionSource<OnLeaderBoardCommand> Reply);
}
