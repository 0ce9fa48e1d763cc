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
            """
            create table seasons_settled (season integer primary key);
            insert into seasons_settled select number from seasons_settled_early;
            drop table seasons_settled_early
            """,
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
            """,
            // One version has no such table: it dropped the one that is now renamed above.
            $"""
            create table if not exists seasons_settled (season integer primary key);
            insert or ignore into seasons_settled values ({leagues.Season.Run.LastEnded})
            """,
            // What the rating and its floor become when the clock crosses the season's end the next time.
            $"""
            delete from season_cuts where won_since is not null and season <= {leagues.Season.Run.LastEnded};
            insert or ignore into seasons_settled select season from season_cuts;
            update season_cuts set fallproof = rating - (rating - 3299) / 2 where won_since is not null;
            update season_cuts set rating = (rating - 3299) / 2 * iif(won_since is null, 1, -1);
            alter table season_cuts rename column rating to change;
            alter table season_cuts drop column won_since
            """,
            // As at each season's end since then.
            $"delete from season_players where season <= {leagues.Season.Run.LastEnded} and not is_honored");
        leagues.Season.Changed += Settle;
        leagues.Season.Describing += season => season.payload = new ServerEventData.TopLeaguePayload { users = LastBest };
    }

    PlayerId[] LastBest =>
    [
        .. database.Query("select player from season_best where ?1 between first_ended and last_ended order by place",
            ReadPlayer, leagues.Season.Run.LastEnded),
    ];

    List<Player> Top => players.FindByRating(leagues.Rules.floor, int.MaxValue);

    /// <summary>The player has finished a rated match, so he takes part in the season that runs.</summary>
    public void CountMatch(PlayerId player)
    {
        if (leagues.Season.Run is { IsActive: true } season)
            database.Execute("insert or ignore into season_players values (?1, ?2, 0)", season.Number, player.Value);
    }

    /// <summary>
    /// Several missed ends count as one. While the computer's clock is wrong it crosses some ends once more: then all get their
    /// old cuts back, or are cut by as much as before, and nobody else is.
    /// </summary>
    void Settle(EventRun run)
    {
        int before = run.LastEnded, now = leagues.Season.Run.LastEnded;
        if (now < before)
            database.Execute("delete from season_best where first_ended > ?1; update season_best set last_ended = min(last_ended, ?1)", now);
        if (now > before)
        {
            Honor(before + 1, now);
            if (!IsSettled(before + 1, now)) PlanCuts(before + 1, now);
        }
        MoveRatings(before, now);
    }

    /// <summary>True if any of these seasons is. What ended before the first known one counts as settled too.</summary>
    bool IsSettled(int first, int last) => database.Query("""
        select 1 from seasons_settled where season >= ?1 and season <= max(?2, (select min(season) from seasons_settled))
        """, _ => true, first, last).Count > 0;

    void Honor(int first, int last)
    {
        // For the last of these seasons in which the player took part.
        var hadPrize = database.Query(
            "select player, is_honored, max(season) from season_players where season between ?1 and ?2 group by player",
            row => (ReadPlayer(row), row.GetBoolean(1)), first, last).ToDictionary();
        foreach (var (index, player) in Top.Where(player => hadPrize.ContainsKey(player.Id)).Index())
        {
            int place = index + 1;
            if (place <= remembered) database.Execute("insert into season_best values (?1, ?2, ?3, ?4)", first, last, place, player.Id.Value);
            database.Execute("update season_players set is_honored = 1 where season between ?1 and ?2 and player = ?3",
                first, last, player.Id.Value);
            string league = leagues.At(player.Rating).id;
            var prize = leagues.Rules.prizes.FirstOrDefault(prize => place <= prize.placeUpTo || prize.league == league);
            if (!hadPrize[player.Id] && prize != null) rewards.GiveAtHome(player.Id, ItemText.ReadAll(prize.rewards));
        }
        // Who reaches the top later gets no prize for these seasons when the clock crosses their ends again.
        database.Execute("delete from season_players where season between ?1 and ?2 and not is_honored", first, last);
    }

    void PlanCuts(int first, int last)
    {
        database.Execute("insert or ignore into seasons_settled values (?1), (?2)", first, last);
        foreach (var player in Top)
        {
            int kept = leagues.Rules.floor + (int)((player.Rating - leagues.Rules.floor) * leagues.Rules.keepsAboveFloor);
            database.Execute("insert into season_cuts values (?1, ?2, ?3, ?4)", first, player.Id.Value, kept - player.Rating, kept);
        }
    }

    /// <summary>
    /// Makes the cuts of the seasons between, or gives them back, but nobody more than his best rating: a date in the past takes
    /// back the cuts of all seasons since. What was won or lost since the last time stays.
    /// </summary>
    void MoveRatings(int before, int now)
    {
        var cuts = database.Query($"""
            select player, season, change, fallproof from season_cuts where season > min(?1, ?2) and season <= max(?1, ?2)
            order by season {(now > before ? "asc" : "desc")}
            """, row => (Player: ReadPlayer(row), Season: row.GetInt32(1), Change: row.GetInt32(2), Fallproof: row.GetInt32(3)), before, now);
        foreach (var cut in cuts)
        {
            var player = players.Get(cut.Player);
            int rating = Math.Max(Math.Min(player.Rating + cut.Change, player.MaxRating), Math.Min(player.Rating, cut.Fallproof));
            // Stored is what the next crossing of this season's end will do: it takes this one back.
            database.Execute("update season_cuts set change = ?3, fallproof = ?4 where season = ?1 and player = ?2",
                cut.Season, player.Id.Value, player.Rating - rating, player.FallproofRating);
            player.Rating = rating;
            player.FallproofRating = Math.Min(cut.Fallproof, rating);
            players.Save(player);
        }
    }

    static PlayerId ReadPlayer(Microsoft.Data.Sqlite.SqliteDataReader row) => row.GetInt64(0);
}
