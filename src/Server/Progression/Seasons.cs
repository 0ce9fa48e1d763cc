using Halden.Common;
using Halden.InGameEvents;
using Server.Content;
using Server.Events;
using Server.Host;
using Server.Players;

namespace Server.Progression;

/// <summary>Settles each season of the top leagues: prizes for those who took part, and everybody's rating cut.</summary>
public sealed class Seasons
{
    const int remembered = 3;

    readonly Database database;
    readonly Leagues leagues;
    readonly PlayerStore players;
    readonly Rewards rewards;

    public Seasons(Database database, Leagues leagues, PlayerStore players, Rewards rewards)
    {
        this.database = database;
        this.leagues = leagues;
        this.players = players;
        this.rewards = rewards;
        database.Prepare("seasons",
            "create table season_players (player integer primary key)",
            "create table season_best (place integer primary key, player integer not null)",
            "create table seasons_settled_early (number integer primary key)",
            "drop table seasons_settled_early",
            $"""
            alter table season_players rename to last_players;
            create table season_players (
                season integer not null, player integer not null, is_honored integer not null, primary key (season, player));
            insert into season_players select {leagues.Season.Run.Number}, player, 0 from last_players;
            drop table last_players
            """,
            $"""
            alter table season_best rename to last_best;
            create table season_best (first_ended integer not null, last_ended integer not null, place integer not null, player integer not null);
            insert into season_best select {leagues.Season.Run.LastEnded}, {leagues.Season.Run.LastEnded}, place, player from last_best;
            drop table last_best
            """,
            """
            create table season_cuts (
                season integer not null, player integer not null, rating integer not null, fallproof integer not null, won_since integer)
            """);
        leagues.Season.Changed += Settle;
        leagues.Season.Describing += season => season.payload = new ServerEventData.TopLeaguePayload { users = LastBest };
    }

    PlayerId[] LastBest =>
    [
        .. database.Query("select player from season_best where ?1 between first_ended and last_ended order by place",
            ReadPlayer, leagues.Season.Run.LastEnded),
    ];

    /// <summary>The player has finished a rated match, so he takes part in the season that runs.</summary>
    public void CountMatch(PlayerId player)
    {
        if (leagues.Season.Run is { IsActive: true } season)
            database.Execute("insert or ignore into season_players values (?1, ?2, 0)", season.Number, player.Value);
    }

    void Settle(EventRun before)
    {
        int lastEnded = leagues.Season.Run.LastEnded;
        if (lastEnded < before.LastEnded) TakeBack(lastEnded);
        if (lastEnded <= before.LastEnded) return;
        var top = players.FindByRating(leagues.Rules.floor, int.MaxValue);
        int season = before.LastEnded + 1;
        var played = database.Query("select player from season_players where season = ?1", ReadPlayer, season).ToHashSet();
        foreach (var (index, player) in top.Where(player => played.Contains(player.Id)).Index())
        {
            int place = index + 1;
            if (place <= remembered)
                database.Execute("insert into season_best values (?1, ?2, ?3, ?4)", season, lastEnded, place, player.Id.Value);
            Honor(player, place, season);
        }
        foreach (var player in top) Cut(player, season);
    }

    /// <summary>
    /// The clock was ahead, and the season was settled too early. All have their ratings again, with what they have won since.
    /// Their prizes they keep, and get no others at its end.
    /// </summary>
    void TakeBack(int lastEnded)
    {
        database.Execute("delete from season_best where first_ended > ?1; update season_best set last_ended = min(last_ended, ?1)", lastEnded);
        var cuts = database.Query(
            "select player, rating, fallproof, season from season_cuts where season > ?1 and won_since is null order by season desc",
            row => (Player: ReadPlayer(row), Rating: row.GetInt32(1), Fallproof: row.GetInt32(2), Season: row.GetInt32(3)), lastEnded);
        foreach (var cut in cuts)
        {
            var player = players.Get(cut.Player);
            int wonSince = player.Rating - AfterCut(cut.Rating);
            database.Execute("update season_cuts set won_since = ?3 where season = ?1 and player = ?2", cut.Season, player.Id.Value, wonSince);
            player.Rating = cut.Rating + wonSince;
            player.MaxRating = Math.Max(player.MaxRating, player.Rating);
            player.FallproofRating = cut.Fallproof;
            players.Save(player);
        }
    }

    void Honor(Player player, int place, int season)
    {
        bool isFirstTime = database.Execute("update season_players set is_honored = 1 where season = ?1 and player = ?2 and not is_honored",
            season, player.Id.Value) > 0;
        string league = leagues.At(player.Rating).id;
        var prize = leagues.Rules.prizes.FirstOrDefault(prize => place <= prize.placeUpTo || prize.league == league);
        if (isFirstTime && prize != null) rewards.GiveAtHome(player.Id, ItemText.ReadAll(prize.rewards));
    }

    void Cut(Player player, int season)
    {
        // After a clock that went back: what he had won since this end already is not cut.
        int wonSince = database.Query("delete from season_cuts where season = ?1 and player = ?2 returning coalesce(won_since, 0)",
            row => row.GetInt32(0), season, player.Id.Value).FirstOrDefault();
        wonSince = Math.Min(wonSince, player.Rating - leagues.Rules.floor);
        int cut = player.Rating - wonSince;
        database.Execute("insert into season_cuts values (?1, ?2, ?3, ?4, null)", season, player.Id.Value, cut, player.FallproofRating);
        player.Rating = AfterCut(cut) + wonSince;
        player.FallproofRating = Math.Max(AfterCut(cut), leagues.At(player.Rating).from);
        players.Save(player);
    }

    int AfterCut(int rating) => leagues.Rules.floor + (int)((rating - leagues.Rules.floor) * leagues.Rules.keepsAboveFloor);

    static PlayerId ReadPlayer(Microsoft.Data.Sqlite.SqliteDataReader row) => row.GetInt64(0);
}
