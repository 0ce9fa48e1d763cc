/*
 * Settles a finished mission match: decides whether the player is owed the prize, pays it, and
 * returns what his client is told. The table paid_missions holds one row for each player and
 * mission that has been paid, and that row alone decides whether a later win pays again. A loss or
 * a repeated win still gets an outcome, with no items and a rating change of 0.
 */
using Halden.Common;
using Halden.Data;
using Halden.Match.Commands;
using Server.Content;
using Server.Host;
using Server.Matches;
using Server.Players;
using Server.Progression;

namespace Server.Missions;

/// <summary>Pays the first win of each mission. Any other end changes nothing.</summary>
sealed class MissionResults
{
    readonly Database database;
    readonly PlayerStore players;
    readonly Leagues leagues;
    readonly Rewards rewards;
    readonly FlagStore flags;

    public MissionResults(Database database, PlayerStore players, Leagues leagues, Rewards rewards, FlagStore flags)
    {
        this.database = database;
        this.players = players;
        this.leagues = leagues;
        this.rewards = rewards;
        this.flags = flags;
        database.Prepare("missions", "create table paid_missions (player integer not null, mission text not null, primary key (player, mission))");
    }

    public MatchOutcome Settle(MissionMatch match)
    {
        var seat = match.Seat;
        // Needs the battle's result, so the match must be decided before this runs.
        bool isDue = match.Battle.Result!.Winner == seat.Side && !IsPaid(seat.Player, match.Mission);
        var destroy = new OnMatchDestroyCommand
        {
            ratingDeltas = new() { [seat.Player] = isDue ? match.Mission.Rules.rating : 0, [Constants.enemy] = 0 }
        };
        return new(isDue ? Pay(seat.Player, match.Mission) : [], match.DescribeEnd(seat), destroy);
    }

    bool IsPaid(PlayerId player, Mission mission) =>
        database.Query("select 1 from paid_missions where player = ?1 and mission = ?2", _ => true, player.Value, mission.Id).Count > 0;

    ItemData[] Pay(PlayerId id, Mission mission)
    {
        // The primary key refuses a second row for the same mission, and as this comes first, such
        // a failure stops before rating or prize is given.
        database.Execute("insert into paid_missions values (?1, ?2)", id.Value, mission.Id);
        // The client sets this flag as well, but it may be killed before the results.
        flags.Set(id, Constants.tutorialFlagSection, mission.Id, true);
        var player = players.Get(id);
        player.Rating += mission.Rules.rating;
        player.MaxRating = Math.Max(player.MaxRating, player.Rating);
        // Only ever rises: if 90 becomes 120 and the league there starts at 100, it becomes 100,
        // unless it was higher already.
        player.FallproofRating = Math.Max(player.FallproofRating, leagues.At(player.Rating).from);
        players.Save(player);
        return rewards.Grant(id, ItemText.ReadAll(mission.Rules.prize));
    }
}
