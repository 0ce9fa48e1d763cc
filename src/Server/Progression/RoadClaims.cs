/*
 * Records in the database which steps a player has claimed, and pays out a step's rewards on a
 * claim. A claim must pass its checks before it is recorded; only then do the new list and the
 * rewards go out. CardGifts reads the same records to find missing cards.
 */
using Halden.Common;
using Halden.Data;
using Halden.Progression.TrophyRoad;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Progression;

/// <summary>Gives each step of the trophy road once.</summary>
public sealed class RoadClaims
{
    readonly Database database;
    readonly Leagues leagues;
    readonly PlayerStore players;
    readonly Rewards rewards;
    readonly Dictionary<string, PvpRoadStepData> steps;

    public RoadClaims(Database database, Leagues leagues, PlayerStore players, Rewards rewards, GameContent content)
    {
        this.database = database;
        this.leagues = leagues;
        this.players = players;
        this.rewards = rewards;
        steps = content.Table<PvpRoadStepData>("trophy_road");
        database.Prepare("road_claims",
            "create table road_claims (player integer not null, step text not null, primary key (player, step))");
    }

    public List<string> Of(PlayerId player) =>
        database.Query("select step from road_claims where player = ?1", row => row.GetString(0), player.Value);

    [AtLogin]
    public void Send(Client client) => client.Send(new OnSyncTrophyRoadCommand { claimedStepIds = [.. Of(client.Player)] });

    [Answers]
    void Claim(TrophyRoadClaimReward command, Client client)
    {
        string id = command.stepId;
        // Leagues are refused like unknown ids, since CardGifts hands out their cards without a
        // claim.
        if (steps.GetValueOrDefault(id) is not { stepType: PvpRoadStepData.StepTypeEnum.Step } step)
            throw new Refusal($"There is no step '{id}'");
        // The best rating counts, so a player who has since dropped below the step can still claim
        // it.
        if (players.Get(client.Player).MaxRating < step.RequiredRating) throw new Refusal($"The step '{id}' is not reached");
        if (leagues.Rests(step.RequiredRating)) throw new Refusal($"The step '{id}' waits for the next season");
        // The primary key decides whether the claim is new: a repeated pair of player and step is
        // ignored and changes 0 rows, so the rewards below are not reached.
        if (database.Execute("insert or ignore into road_claims values (?1, ?2)", client.Player.Value, id) == 0)
            throw new Refusal($"The step '{id}' is claimed already");
        Send(client);
        rewards.Give(client, [.. step.GetRewards().SelectMany(WithFirstCopy)]);
    }

    /// <summary>A card that is only unlocked has no level yet: its first copy brings that.</summary>
    public static ItemData[] WithFirstCopy(ItemData item) =>
        item.type == RewardTypeEnum.CardUnlock ? [item, new(RewardTypeEnum.CardExp, 1) { item = item.item }] : [item];
}
