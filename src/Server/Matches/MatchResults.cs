/*
 * Turns the result of a decided battle into stored ratings, statistics and rewards, and into the
 * messages that tell the players. Settle first runs ChangeRating for the seats of a rated match,
 * then Reward. That order matters: ChestFor needs the win that ChangeRating has just counted. A
 * match that is not rated stores nothing here and yields zero deltas and no items. MatchOutcome
 * then carries the rewards and both closing commands to a client.
 */
using Halden.Common;
using Halden.Data;
using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Content;
using Server.Host;
using Server.Players;
using Server.Progression;
using Server.Shops;

namespace Server.Matches;

/// <summary>Counts each match once: rating, coins, experience and chests.</summary>
sealed class MatchResults
{
    readonly Database database;
    readonly PlayerStore players;
    readonly Leagues leagues;
    readonly Seasons seasons;
    readonly Rewards rewards;
    readonly PvpShop pvpShop;
    readonly Unlocks unlocks;
    readonly ServerRules rules;
    readonly Random random;

    public MatchResults(
        Database database, PlayerStore players, Leagues leagues, Seasons seasons,
        Rewards rewards, PvpShop pvpShop, Unlocks unlocks, GameContent content, Random random)
    {
        this.database = database;
        this.players = players;
        this.leagues = leagues;
        this.seasons = seasons;
        this.rewards = rewards;
        this.pvpShop = pvpShop;
        this.unlocks = unlocks;
        this.random = random;
        rules = content.Rules;
        // The primary key admits one row per seat key and player, so counting a seat twice fails
        // at the insert in ChangeRating.
        database.Prepare("matches", "create table matches (key text not null, player integer not null, score real not null, primary key (key, player))");
    }

    public Dictionary<PlayerId, MatchOutcome> Settle(Match match)
    {
        // Everything counts from the ratings before the match.
        var ratings = match.Seats.ToDictionary(seat => seat.Player, seat => players.Get(seat.Player).Rating);
        var deltas = match.Seats.ToDictionary(seat => seat.Player, seat => match.Plan.IsRated ? ChangeRating(match, seat, ratings) : 0);
        // The server's own player has no seat, so his delta of 0 is added here; TryAdd leaves the
        // deltas of seated players alone.
        foreach (var side in match.Battle.Sides) deltas.TryAdd(side.Player, 0);
        return match.Seats.ToDictionary(seat => seat.Player, seat =>
        {
            var items = match.Plan.IsRated ? Reward(match, seat, leagues.At(ratings[seat.Player]).winCoins) : [];
            return new MatchOutcome(items, match.DescribeEnd(seat), new OnMatchDestroyCommand { ratingDeltas = deltas });
        });
    }

    /// <summary>0 for a defeat, half for a draw, 1 for a win.</summary>
    static float Score(Match match, Seat seat) => match.Battle.Result!.Winner is not { } winner ? 0.5f : winner == seat.Side ? 1 : 0;

    int ChangeRating(Match match, Seat seat, Dictionary<PlayerId, int> ratings)
    {
        var player = players.Get(seat.Player);
        float score = Score(match, seat);
        // Stands before the changes to the player, so a repeated row stops the method while his
        // rating and counters are untouched.
        database.Execute("insert into matches values (?1, ?2, ?3)", seat.Key, player.Id.Value, score);
        var rating = rules.match.rating;
        int loss = leagues.At(player.Rating).loss;
        var opponent = seat.Side.Other.Contender;
        // Only seated players are in ratings. For the server's own player the rating of his
        // character counts, or else this player's own, which makes the lead 0.
        int opponentLead = ratings.GetValueOrDefault(opponent.Player, opponent.Character?.Rating ?? player.Rating) - player.Rating;
        float difference = Math.Clamp(opponentLead * rating.forEachPointOfDifference, -rating.atMost, rating.atMost);
        // With win 30, loss 20 and a difference of 5, a win gives 35, a defeat -15 and a draw 5; a
        // draw ignores the difference.
        float change = score switch { 1 => rating.win + difference, 0 => difference - loss, _ => (rating.win - loss) / 2f };

        int before = player.Rating;
        // A fall stops at the floor: from 1005 with a floor of 1000, a change of -15 leaves 1000,
        // and the method returns -5.
        if (!leagues.Rests(before)) player.Rating = Math.Max(player.FallproofRating, before + (int)MathF.Round(change));
        player.MaxRating = Math.Max(player.MaxRating, player.Rating);
        // The floor follows the present rating: the best one would undo the cut at the end of a season.
        player.FallproofRating = Math.Max(player.FallproofRating, leagues.At(player.Rating).from);
        player.LastDeckPvP = [.. seat.Side.Contender.Deck.Select(card => new CardId(card, seat.Side.Contender.CardLevel(card)))];
        if (score == 1) player.Wins++;
        else if (score == 0) player.Losses++;
        else player.Draws++;
        players.Save(player);
        seasons.CountMatch(player.Id);
        return player.Rating - before;
    }

    ItemData[] Reward(Match match, Seat seat, int coins)
    {
        float score = Score(match, seat);
        // Who gives up early earns nothing, not even the coins and experience of a defeat; his
        // opponent has a score of 1 and passes.
        if (score == 0 && match.Battle.Result!.Reason == BattleEnd.Left && match.Battle.PlayTime < rules.match.shortestEffort) return [];
        var player = players.Get(seat.Player);
        var earned = new List<ItemData>
        {
            new(CurrencyTypeEnum.Soft, (int)MathF.Round(coins * Choose(rules.match.coins, score))),
            new(RewardTypeEnum.PlayerExp, (int)Choose(rules.match.exp, score))
        };
        if (score == 1) earned.Add(Bonus(player, coins));
        earned.AddRange(pvpShop.EarningsOf(player.Id, score));
        ItemData[] granted = rewards.Grant(player.Id, [.. earned]);
        if (score < 1 || ChestFor(player.Wins) is not { } chest) return granted;
        rewards.GiveAtHome(player.Id, chest);
        return [.. granted, chest];
    }

    /// <summary>For most wins there is none.</summary>
    ItemData? ChestFor(long wins)
    {
        var (each, chests) = (rules.match.winsForAChest, rules.match.chestsInTurn);
        bool isDue = each > 0 && chests.Length > 0 && wins % each == 0;
        // With a chest every 4 wins and 3 chests in turn, wins 4, 8 and 12 take indexes 0, 1 and
        // 2, and win 16 starts again at 0.
        return isDue ? ItemText.Read($"{chests[(wins / each - 1) % chests.Length]} 1") : null;
    }

    /// <summary>The bonus of a win, which the result window spins on a reel. Only who has the slots gets tokens.</summary>
    ItemData Bonus(Player player, int coins)
    {
        var bonus = rules.match.winBonus;
        // The draw comes last, so random advances here only for a player who could get a token.
        var item = bonus.token != "" && unlocks.Has(player.Id, "slots") && random.NextSingle() < bonus.tokenChance
            ? ItemText.Read(bonus.token)
            : new(CurrencyTypeEnum.Soft, (int)MathF.Round(coins * bonus.coins));
        item.source = "match_reward_bonus";
        return item;
    }

    static float Choose(ByResult values, float score) => score switch { 1 => values.win, 0 => values.loss, _ => values.draw };
}

/// <summary>What a player hears at the end of a match, on his connection to the game.</summary>
sealed record MatchOutcome(ItemData[] Rewards, OnMatchFinishCommand Finish, IData Destroy)
{
    public void SendTo(Client client)
    {
        // Qualified, because plain Rewards would mean this record's own array.
        Players.Rewards.Show(client, Rewards);
        client.Send(Finish);
        client.Send(Destroy);
    }
}
