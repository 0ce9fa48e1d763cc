/*
 * Measures the bots by counting their wins over whole matches, and checks the cast they are drawn
 * from. Wins plays 42 seeded matches at a rating, in which the first side is either a bot of given
 * strength or random play through PlayAnything. The matches run in parallel, each with its own
 * Battle, and share the static cast and card data. Win counts are compared with ranges because
 * changes to the battle's numbers shift them.
 */
using Halden.Data;
using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Combat.Bot;
using Server.Content;

namespace Tests;

public class OpponentTests
{
    /// <summary>
    /// Static fields are set in the order written, so files must stand before starters and cast,
    /// which read it.
    /// </summary>
    static readonly GameContent files = new(new DataParser());
    static readonly string[] starters = files.Rules.newPlayer.deck;
    static readonly Cast cast = new(Arena.Cards, files);

    /// <summary>Out of 42 matches. The player puts down a card about every five seconds: any that he can pay, anywhere.</summary>
    [Theory]
    [InlineData(0, 3, 18)]
    [InlineData(250, 0, 3)]
    [InlineData(450, 0, 3)]
    [InlineData(1350, 0, 3)]
    public void Who_plays_anyhow_wins_some_matches_without_trophies_and_hardly_any_later(int rating, int fewestWins, int mostWins) =>
        Assert.InRange(Wins(rating, null), fewestWins, mostWins);

    [Theory]
    [InlineData(0, 37, 42)]
    [InlineData(250, 22, 37)]
    public void Who_thinks_wins_nearly_all_first_matches_and_most_of_the_later_ones(int rating, int fewestWins, int mostWins) =>
        Assert.InRange(Wins(rating, new(Pause: 3.5, Tries: 8, Error: .3)), fewestWins, mostWins);

    /// <summary>They win 63 of 108 matches. Any change of the battle's numbers moves that by some.</summary>
    [Fact]
    public void The_masters_beat_the_middle_cast_with_equal_card_levels()
    {
        // The ratings 1549 and 1550 lie on either side of the step to the masters, who bear the
        // same names as the middle cast.
        Character[] masters = cast.At(1550), middle = cast.At(1549);
        var settings = Arena.Cards.Settings.matchSettings[MatchModeSettingsEnum.PvP];
        int wins = Enumerable.Range(0, 108).AsParallel().Count(seed =>
        {
            // The seeds run through all 36 pairings of six decks with six, each three times in 108
            // matches. Seed 8, for example, pairs master 2 with middle 1, counted from zero.
            Contender master = new(2, masters[seed % 6].Deck, 5, _ => 5), other = new(3, middle[seed / 6 % 6].Deck, 5, _ => 5);
            var battle = new Battle(Arena.Cards, "brook", settings, seed, master, other);
            battle.Join(battle.Sides[0], Strength.At(4000));
            battle.Join(battle.Sides[1], Strength.At(1749));
            while (battle.Result == null) battle.Step();
            return battle.Result.Winner == battle.Sides[0];
        });

        Assert.Equal(middle.Select(character => character.Name), masters.Select(character => character.Name));
        Assert.InRange(wins, 50, 108);
    }

    [Fact]
    public void A_newcomer_meets_several_characters_with_decks_of_their_own_and_ratings_near_his()
    {
        var random = new Random(1);
        Character[] met = [.. Enumerable.Range(0, 40).Select(_ => cast.Draw(10, random))];
        // Decks are sorted before they are compared, so that the same cards in another order do
        // not count as a new deck.
        Assert.Equal(3, met.DistinctBy(character => string.Join(' ', character.Deck.Order())).Count());
        Assert.All(met, character => Assert.InRange(character.Rating, 0, 30));
        Assert.Contains(met, character => character.Rating != 10);
        Assert.All(met, character => Assert.Empty(character.Deck.Except(starters)));
    }

    [Fact]
    public void The_cast_names_only_cards_that_exist() =>
        Assert.Empty(files.Section<CastRules>("opponents").cast.SelectMany(character => character.deck).Except(Arena.Cards.Cards.Select(card => card.Id)));

    [Fact]
    public void A_spell_for_pawns_is_not_cast_at_a_damaged_tower()
    {
        var arena = new Arena("wind_key");
        arena.Battle.HealthRules.SetHealth(arena.Build(arena.Below, "archer", 4, 4), 100);
        arena.Battle.Join(arena.Below, Strength.Master);
        arena.Run(10);
        // Silence alone could mean that the bot cannot cast at all. The pawn sent next shows that
        // it does so once there is a target.
        Assert.Empty(arena.Heard<OnCastSpellCommand>(arena.Below));
        arena.Send("guard", 5, 6);
        arena.RunUntil(() => arena.Heard<OnCastSpellCommand>(arena.Below).Any());
    }

    /// <param name="player">None for random play.</param>
    static int Wins(int rating, Strength? player)
    {
        var characters = cast.At(rating);
        var settings = Arena.Cards.Settings.matchSettings[MatchModeSettingsEnum.PvP];
        return Enumerable.Range(0, 42).AsParallel().Count(seed =>
        {
            var random = new Random(seed);
            string[] deck = characters[seed % characters.Length].Deck;
            var battle = new Battle(Arena.Cards, "brook", settings, seed, new(2, starters, 1, _ => 1), new(3, deck, 1, _ => 1));
            var side = battle.Sides[0];
            battle.Join(side.Other, Strength.At(rating));
            if (player != null) battle.Join(side, player);
            while (battle.Result == null)
            {
                battle.Step();
                // The step may have ended the match, so the result is checked again before a card
                // is played. On average one step in fifty brings an attempt.
                if (player == null && battle is { PlayTime: > 0, Result: null } && random.Next(50) == 0) PlayAnything(battle, side, random);
            }
            // A draw has no winner and so does not count as a win.
            return battle.Result.Winner == side;
        });
    }

    static void PlayAnything(Battle battle, Side side, Random random)
    {
        var card = Arena.Cards.Stats(random.GetItems([.. side.Hand.Cards], 1)[0], 1);
        var free = battle.Field.Areas.GetBuildArea(side.Player).Where(cell => battle.Field.CanBuild(side.Player, cell)).ToArray();
        // A card that is too dear means no play this time, not another choice. Without a free cell
        // the method must leave here too, since indexing the empty array below would throw.
        if (card.Mana > side.Mana || free.Length == 0) return;
        var cell = free[random.Next(free.Length)];
        if (card.IsTower) battle.CardPlay.Build(side, card.Id, cell, default);
        else battle.CardPlay.Cast(side, card.Id, cell);
    }
}
