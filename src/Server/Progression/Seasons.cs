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
            "create table seasons_settled_early (number integer primary key)");
        leagues.Season.Ended += Settle;
        leagues.Season.SetBack += () => database.Execute("insert or ignore into seasons_settled_early values (?1)", leagues.Season.Run.Number);
        leagues.Season.Describing += season => season.payload = new ServerEventData.TopLeaguePayload { users = LastBest };
    }

    PlayerId[] LastBest => [.. database.Query("select player from season_best order by place", ReadPlayer)];

    /// <summary>The player has finished a rated match, so he takes part in the season that runs.</summary>
    public void CountMatch(PlayerId player)
    {
        if (leagues.Season.Run.IsActive) database.Execute("insert or ignore into season_players values (?1)", player.Value);
    }

    void Settle(EventRun season)
    {
        // Its players count in the next settlement: this run may only have been a moment with the computer's clock in the past.
        if (database.Execute("delete from seasons_settled_early where number = ?1", season.Number) > 0) return;
        var top = players.FindByRating(leagues.Rules.floor, int.MaxValue);
        var played = database.Query("select player from season_players", ReadPlayer).ToHashSet();
        database.Execute("delete from season_players");
        database.Execute("delete from season_best");
        foreach (var (index, player) in top.Where(player => played.Contains(player.Id)).Index()) Honor(player, index + 1);
        foreach (var player in top) Cut(player);
    }

    void Honor(Player player, int place)
    {
        if (place <= remembered) database.Execute("insert into season_best values (?1, ?2)", place, player.Id.Value);
        string league = leagues.At(player.Rating).id;
        var prize = leagues.Rules.prizes.FirstOrDefault(prize => place <= prize.placeUpTo || prize.league == league);
        if (prize != null) rewards.GiveAtHome(player.Id, ItemText.ReadAll(prize.rewards));
    }

    void Cut(Player player)
    {
        var rules = leagues.Rules;
        player.Rating = rules.floor + (int)((player.Rating - rules.floor) * rules.keepsAboveFloor);
        player.FallproofRating = player.Rating;
        players.Save(player);
    }

    static PlayerId ReadPlayer(Microsoft.Data.Sqlite.SqliteDataReader row) => row.GetInt64(0);
}
