using Halden.Progression.Leagues;
using Server.Events;
using Server.Host;
using Server.Players;

namespace Server.Progression;

/// <summary>Tells each player once that his league has changed, and top players that a season has begun or ended.</summary>
public sealed class LeagueNews
{
    readonly Database database;
    readonly Leagues leagues;
    readonly PlayerStore players;
    readonly Profiles profiles;

    public LeagueNews(Database database, Leagues leagues, PlayerStore players, Profiles profiles)
    {
        this.database = database;
        this.leagues = leagues;
        this.players = players;
        this.profiles = profiles;
        database.Prepare("league_news", """
            create table league_news (
                player integer primary key, league text not null, season integer not null, is_active integer not null)
            """);
        // The client explains the news by the season's state as it knows it, and expects them while the season rests:
        // before it hears of a start, and after it has heard of an end.
        leagues.Season.BeforeStatus += TellOfStart;
        leagues.Season.AfterStatus += TellOfEnd;
        leagues.Season.Changed += ForgetWhenSetBack;
    }

    /// <summary>The client only notes a new league. The status that follows opens its popup of the top leagues.</summary>
    [AtLogin(Stage.News), AtHome(Stage.News)]
    void Tell(Client client)
    {
        if (SendChange(client) && IsTop(players.Get(client.Player))) leagues.Season.SendStatus(client);
    }

    /// <summary>That a season goes on, since the clock was ahead, is no news.</summary>
    void ForgetWhenSetBack(EventRun before)
    {
        if (leagues.Season.Run.LastEnded < before.LastEnded) database.Execute("delete from league_news");
    }

    void TellOfStart(Client client)
    {
        if (!leagues.Season.Run.IsActive || !IsTopAtHome(client)) return;
        profiles.Send(client);
        SendChange(client);
    }

    void TellOfEnd(Client client)
    {
        if (leagues.Season.Run.IsActive || !IsTopAtHome(client)) return;
        profiles.Send(client);
        Tell(client);
    }

    /// <summary>False when there is no news.</summary>
    bool SendChange(Client client)
    {
        var player = players.Get(client.Player);
        var run = leagues.Season.Run;
        var now = new Standing(leagues.Of(player).id, run.Number, run.IsActive);
        var told = database.Query("select league, season, is_active from league_news where player = ?1",
            row => new Standing(row.GetString(0), row.GetInt32(1), row.GetBoolean(2)), player.Id.Value).FirstOrDefault();
        if (told == now) return false;
        database.Execute("insert or replace into league_news values (?1, ?2, ?3, ?4)",
            player.Id.Value, now.League, now.Season, now.IsActive);
        if (told == null) return false;

        bool isSeasonNews = IsTop(player) && (told.Season != now.Season || told.IsActive != now.IsActive);
        if (!isSeasonNews && told.League == now.League) return false;
        // When a season begins, its players are shown coming from the league below.
        string old = isSeasonNews && now.IsActive ? leagues.BelowTop.id : told.League;
        client.Send(new OnLeagueChangedCommand { newLeagueId = now.League, oldLeagueId = old });
        return true;
    }

    /// <summary>Whoever is in a match hears of it when he comes home.</summary>
    bool IsTopAtHome(Client client) => client.IsAtHome && IsTop(players.Get(client.Player));

    bool IsTop(Player player) => player.Rating >= leagues.Rules.floor;

    sealed record Standing(string League, int Season, bool IsActive);
}
