using Halden.Common;
using Halden.Data;
using Halden.Progression.TrophyRoad;
using Server.Content;
using Server.Host;

namespace Server.Players;

/// <summary>Gives the cards of each league once, when the player's best rating has reached it.</summary>
public sealed class LeagueGifts
{
    readonly Database database;
    readonly PlayerStore players;
    readonly Rewards rewards;
    readonly Unlocks unlocks;
    readonly PvpRoadStepData[] leagues;

    public LeagueGifts(Database database, PlayerStore players, Rewards rewards, Unlocks unlocks, GameContent content)
    {
        this.database = database;
        this.players = players;
        this.rewards = rewards;
        this.unlocks = unlocks;
        var steps = content.Table<PvpRoadStepData>("trophy_road").Values;
        leagues = [.. steps.Where(step => step.stepType == PvpRoadStepData.StepTypeEnum.League).OrderBy(step => step.order)];
        database.Prepare("league_gifts", "create table league_gifts (player integer primary key, highest_league text not null)");
    }

    /// <summary>Raised after the gifts and the arenas have gone out, for whatever else a new league opens.</summary>
    public event Action<Client>? Paid;

    /// <summary>A player without a record has only had the first league, which brings no card.</summary>
    [AtLogin(Stage.Gifts, Order = 1), AtHome(Stage.Gifts, Order = 1)]
    public void Pay(Client client) => Pay(client, cards => rewards.Give(client, cards));

    /// <summary>For a cheat, which passes many leagues at once: their cards come without a window for each.</summary>
    public void PayUnseen(Client client) => Pay(client, cards => Rewards.Credit(client, rewards.Grant(client.Player, cards)));

    void Pay(Client client, Action<ItemData[]> give)
    {
        string? highest = database
            .Query("select highest_league from league_gifts where player = ?1", row => row.GetString(0), client.Player.Value)
            .FirstOrDefault();
        int paid = Math.Max(0, Array.FindIndex(leagues, league => league.leagueId == highest));
        int best = players.Get(client.Player).MaxRating;
        var due = leagues.Skip(paid + 1).TakeWhile(league => league.reqs.All(requirement => requirement.count <= best)).ToArray();
        if (due.Length == 0) return;

        database.Execute("insert or replace into league_gifts values (?1, ?2)", client.Player.Value, due[^1].leagueId);
        foreach (var league in due) give([.. CardsOf(league)]);
        unlocks.SendArenas(client);
        Paid?.Invoke(client);
    }

    /// <summary>A card is the player's own only with its first copy.</summary>
    static IEnumerable<ItemData> CardsOf(PvpRoadStepData league) =>
        league.GetRewards()
            .Where(item => item.type == RewardTypeEnum.CardUnlock)
            .SelectMany(unlock => (ItemData[])[unlock, new(new CardId(unlock.item), 1)]);
}
