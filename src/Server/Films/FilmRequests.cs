using Halden.Common;
using Halden.Data;
using Halden.Services.Ads;
using Newtonsoft.Json.Linq;
using Server.Content;
using Server.Events;
using Server.Host;

namespace Server.Films;

/// <summary>
/// The way in for every feature that rewards a film: gives each wish a number, keeps the day's limits and rewards once.
/// A request lasts until the next one or the end of its connection; only a watched film uses up a turn.
/// </summary>
public sealed class FilmRequests
{
    readonly FilmStore store;
    readonly GameDays days;
    readonly int mostADay;
    readonly Dictionary<string, FilmRules> rules;
    readonly Dictionary<Client, Wish> wishes = [];
    long lastId;

    public FilmRequests(FilmStore store, GameDays days, Clients clients, GameContent content)
    {
        this.store = store;
        this.days = days;
        mostADay = content.Section<int>("films/most_a_day");
        var actions = content.Section<JObject>("films").Properties().Where(entry => entry.Value is JObject);
        rules = actions.ToDictionary(action => action.Name, action => content.Section<FilmRules>($"films/{action.Name}"));
        clients.Left += client => wishes.Remove(client);
    }

    public FilmRules RulesOf(string action) => rules.GetValueOrDefault(action) ?? new();
    public ItemData[] RewardsOf(string action) => ItemText.ReadAll(RulesOf(action).rewards);
    public int CountToday(PlayerId player, string action) => store.Watched(player, days.Today).GetValueOrDefault(action);

    public bool CanWatch(PlayerId player, string action)
    {
        var watched = store.Watched(player, days.Today);
        return watched.Values.Sum() < mostADay && watched.GetValueOrDefault(action) < RulesOf(action).timesADay;
    }

    /// <summary>Answers a wish for a film. The client waits for this answer, so it comes also when no film is left today.</summary>
    /// <param name="onWatched">Gives the reward, in the turn in which the client reports the film's end.</param>
    public void Request(Client client, string action, Action onWatched)
    {
        if (!CanWatch(client.Player, action))
        {
            Decline(client);
            return;
        }
        lastId++;
        wishes[client] = new(lastId, action, onWatched);
        client.Send(new OnAdRequestedCommand { requestId = lastId });
    }

    /// <summary>Answers a wish that can't be met; a refusal would leave the client waiting.</summary>
    public static void Decline(Client client) => client.Send(new OnAdRequestedCommand { requestId = OnAdRequestedCommand.NoFilmLeft });

    [Answers]
    void Reward(AdShownCommand command, Client client)
    {
        if (wishes.GetValueOrDefault(client) is not { } wish || wish.Id != command.requestId)
            throw new Refusal($"Film {command.requestId} was not requested");
        wishes.Remove(client);
        store.Add(client.Player, days.Today, wish.Action);
        wish.OnWatched();
    }

    sealed record Wish(long Id, string Action, Action OnWatched);
}
