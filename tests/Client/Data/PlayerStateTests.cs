/*
 * Tests what the client knows about its player: levels, decks, requirements, cards, random draws
 * and survival regions. The first tests build their objects by hand or from the data files. The
 * later ones enter a game as player 1001 with a server in a temporary folder and question the
 * services of its scope. Where the server has to speak first, Tell sends its message and runs the
 * game for a moment, so that the answers are checked after it has arrived.
 */
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Flags;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Data.Requirements;
using Halden.Pve;
using Halden.Services;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Server.Host;
using static Halden.Data.RequirementData;

namespace Tests;

public class PlayerStateTests
{
    /// <summary>
    /// Listed out of order on purpose of the lookup: levels must be found by number and range, not
    /// by position. Each range includes its start and excludes its end.
    /// </summary>
    static readonly PlayerLevels levels = new(new()
    {
        levels = { [3] = new() { expRange = [300, 600] }, [1] = new() { expRange = [0, 100] }, [2] = new() { expRange = [100, 300] } },
    });

    /// <summary>
    /// 150 lies in the range from 100, which leaves 50; 300 already opens level 3. Beyond the last
    /// range the level stays 3, and the whole total is returned instead of the part above 300.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(150, 2, 50)]
    [InlineData(300, 3, 0)]
    [InlineData(999, 3, 999)]
    public void Experience_becomes_levels(int total, int level, int within) =>
        Assert.Equal((level, within), (levels.GetLevel(total), levels.GetExpWithinLevel(total)));

    [Fact]
    public void Each_level_takes_its_own_experience()
    {
        // What a level takes is the width of the range before it: level 3 takes 300 - 100 = 200.
        // Level 4 still gets 300 from the last range, while level 5 has none before it and can't
        // be reached.
        Assert.Equal([0, 100, 200, 300, int.MaxValue], new[] { 1, 2, 3, 4, 5 }.Select(levels.GetReqExp));
        Assert.Equal([false, true], new[] { 2, 3 }.Select(levels.IsMax));
    }

    /// <summary>
    /// The third argument stands on the left of the comparison: "&lt;=" with 299 asks whether 300
    /// &lt;= 299.
    /// </summary>
    [Theory]
    [InlineData(">=", 300, true)]
    [InlineData(">", 300, false)]
    [InlineData("<=", 299, false)]
    [InlineData("!=", 300, false)]
    public void Conditions_compare(string action, int count, bool met) => Assert.Equal(met, RequirementHelper.CheckValue(action, count, 300));

    [Fact]
    public void A_deck_takes_and_gives_cards()
    {
        ICard Card(string id) => new SpellModel(new() { id = new(id) });
        // The second argument is the number of places.
        var deck = new DeckModel("3", 2);
        // Place 1 is filled while 0 is still empty; -1 then means the first free place, which puts
        // b in front of a.
        deck.AddCard(Card("a"), 1);
        deck.AddCard(Card("b"), -1);
        Assert.Equal(["b", "a"], deck.Cards.Select(card => card.Value));
        Assert.Throws<InvalidOperationException>(() => deck.AddCard(Card("c"), -1));
        // The order matters, because RemoveCard changes the deck between the two looks at IsFull.
        Assert.True(deck.IsFull && deck.RemoveCard(Card("a")) && !deck.Contains(Card("a")) && !deck.IsFull);
        Assert.False(deck.RemoveCard(Card("a")));
        // A copy of a deck keeps its id, whereas a deck made from bare cards gets one of its own.
        Assert.Equal(("3", "3"), (deck.Id, new DeckModel(deck).Id));
        Assert.NotEmpty(new DeckModel(new DeckModel(deck.Cards)).Id);
    }

    [Fact]
    public void A_property_grows_with_the_level_or_stays()
    {
        var parser = new DataParser();
        var grows = parser.Parse<DefaultEntityProperty>("""{"value": [10, 12.5, 15], "second_values": [1, 2, 4]}""")!;
        // Levels count from 0 here, so 2 is the third and last value, and 3 has none.
        Assert.Equal(("15", null), (grows.GetValue(2), grows.GetValue(3)));
        // 15 - 12.5 gives 2.5. The answer is -2 where one of the two levels has no value.
        Assert.Equal((2.5f, -2, 2), (grows.GetValueDiff(1, 2), grows.GetValueDiff(2, 3), grows.GetNumberValueDiff(1, 2)));
        var stays = parser.Parse<DefaultEntityProperty>("""{"value": "fast"}""")!;
        // A single value holds for any level. As a word it has no difference, hence -2 again, and
        // its number is 0.
        Assert.Equal(("fast", -2, 0), (stays.GetValue(7), stays.GetValueDiff(1, 2), stays.GetNumberValue(7)));
    }

    [Fact]
    public void A_copy_of_a_spell_owns_its_parts_and_that_of_a_tower_shares_its_modules()
    {
        var parser = new DataParser();
        // Only the JSON of the file is needed, so the DataFile is made without records.
        T Read<T>(string file) => parser.Parse<T>(new DataFile(file).Json.PropertyValues().First())!;

        var spell = new SpellModel(Read<SpellData>("spells"));
        var parts = spell.Clone().Parts;
        Assert.Equal(spell.Parts.Select(part => part.GetType()), parts.Select(part => part.GetType()));
        Assert.NotSame(spell.Parts[0], parts[0]);

        var tower = new TowerModel(Read<CardData>("towers"));
        var modules = tower.Clone().Modules;
        // The list is a new one, but its modules are equal to those of the first tower.
        Assert.NotSame(tower.Modules, modules);
        Assert.Equal(tower.Modules, modules);
    }

    [Fact]
    public void The_player_s_state_answers_questions()
    {
        string folder = Directory.CreateTempSubdirectory("server").FullName;
        // The block closes the game before the folder it uses is deleted below.
        using (var game = SignedIn.Enter(folder, 1001))
        {
            var scope = game.App.Scope;
            var cards = scope.Get<UserCardsController>();
            var user = scope.Get<UserController>();
            var catalogue = scope.Get<CardService>();

            // Whatever a call leaves out stays at 0, false or null, and the checks below make use
            // of that.
            bool Met(RequirementTypeEnum type, string? action = null, string? item = null, int count = 0, bool value = false)
            {
                var requirement = new RequirementData(action, item, count, type) { section = "tutorial", value = value };
                return scope.Get<RequirementController>().IsRequirementCompleted(requirement);
            }
            Assert.True(Met(RequirementTypeEnum.Rating, ">=") && !Met(RequirementTypeEnum.MaxRating, ">=", count: 1));
            Assert.True(Met(RequirementTypeEnum.CardInDeck, item: "archer"));
            Assert.True(Met(RequirementTypeEnum.CardLevel, "=", "archer", 1));
            // A card that does not exist has level 0, which equals the count left at its default.
            Assert.True(Met(RequirementTypeEnum.CardLevel, "=", "nobody"));
            // With value left at false this asks whether the flag is not set, so setting it turns
            // the answer around. The section must be the same in both.
            Assert.True(Met(RequirementTypeEnum.IsFlag, "=", "done"));
            scope.Get<FlagsController>().SetFlag("done", true, "tutorial");
            Assert.False(Met(RequirementTypeEnum.IsFlag, "=", "done"));
            Assert.Throws<ArgumentOutOfRangeException>(() => Met(RequirementTypeEnum.PvpShopExp));

            // The first copy of a card brings its first level.
            var rocket = catalogue.GetCardSync(new("rocket"))!;
            Assert.True(cards.IsCardLocked(rocket.Id));
            // Three copies unlock the card, and all three still count as experience afterwards.
            cards.AddCardExp(rocket.Id, 3);
            Assert.Equal(catalogue.GetCardFirstLevel(rocket.Rarity), cards.GetCardLevel(rocket.Id));
            Assert.Equal((3, true), (cards.GetCardExp(rocket.Id), cards.IsCardNew(rocket.Id)));
            cards.TakeExp(rocket.Id, 3);
            // The experience has just been taken away, so there is nothing to pay the level with.
            Assert.False(cards.PurchaseCardLevelUp(rocket.Id));
            // The last level has no next one to collect for, which is told by -1.
            Assert.Equal(-1, cards.GetCardReqExp(rocket, catalogue.GetCardLastLevel(rocket.Rarity)));

            // A gain may cross several levels.
            user.AddPlayerExp(95);
            // The player had no experience before. 95 leaves 5 within level 3, so that level
            // begins at 90 and level 2 was passed in the same call.
            Assert.Equal((3, 95, 5), (user.Level, user.GetUserTotalExp(), user.GetUserExpByTotal(95)));

            // The answers keep the order of the ids, with null for a player who does not exist.
            Assert.Equal(["Player", null], game.Await(user.GetUserInfo([new(1001), new(77)], default)).Select(profile => profile?.Nickname[..6]));
            using var leaving = new CancellationTokenSource();
            var asked = user.GetUserInfo(new PlayerId(78), leaving.Token);
            // Cancelled before the game runs again, so the request is still open and must end at
            // once.
            leaving.Cancel();
            Assert.True(asked.IsCanceled);
            game.Run(.5);
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Draws_that_the_server_knows_come_from_its_pool()
    {
        string folder = Directory.CreateTempSubdirectory("server").FullName;
        using (var game = SignedIn.Enter(folder, 1001))
        {
            var random = game.App.Scope.Get<RandomService>();
            Tell(game, "xclient.rnd_pool", """{"pool": [0, 49, 99, 100, 50]}""");
            // A draw from the pool is a percentage of the way from 0 to 4, cut to a whole number:
            // 49 gives 1.96 and so 1, 99 gives 3.96 and so 3, and only 100 reaches 4.
            Assert.Equal([0, 1, 3, 4], Enumerable.Range(0, 4).Select(_ => random.GetValue(0, 5, true)));
            // The fifth number, 50, lands halfway between 2 and 4. It is also the last one, so the
            // next draw throws.
            Assert.Equal(3, random.GetValue(2f, 4f, true));
            Assert.Throws<InvalidOperationException>(() => random.Next());

            // 73129 + 95121, then from the result on; a new match begins anew.
            Assert.Equal([0, 1, 0], Enumerable.Range(0, 3).Select(_ => random.GetValue(new EntityId(1), 10)));
            random.SetSeed(5);
            // A limit of 0 returns the number itself. It is the first draw once more, whose last
            // digit was the 0 above.
            Assert.Equal(168250, random.GetValue(new EntityId(1), 0));
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Survival_regions_follow_each_other_and_show_what_was_reached()
    {
        string folder = Directory.CreateTempSubdirectory("server").FullName;
        using (var game = SignedIn.Enter(folder, 1001))
        {
            var pve = game.App.Scope.Get<PveService>();
            var conditions = game.App.Scope.Get<RequirementController>();
            Assert.Equal([1, 2, 3, 4, 5, 6], pve.GetAllRegions().Select(region => region.Number));
            Assert.False(conditions.IsMetaUnlock(MetaTypeEnum.PvE));

            // The end times are counted from the game's clock, which need not be that of the
            // machine.
            long now = game.GetUtcNow().ToUnixTimeSeconds();
            // One region is open and finished, one is open with a match under way, and one is
            // still opening.
            Tell(game, "xclient.sync_pve", $$$"""
                {"opened_regions": ["lawn", "pond"], "open_regions_endtime": {"hedge": {{{now + 60}}} },
                 "not_finished_match": {"region": "pond", "endtime": {{{now + 90}}}, "match_key": "k"},
                 "regions": {
                   "lawn": {"maps": [
                     {"is_completed": true, "unfogged_land_percentage": 100, "defeated_forts":
                       [{"tile": 7, "card": "duck"}, {"tile": 8, "card": "duck"}, {"tile": 9, "card": "duck"}]}]},
                   "pond": {"maps": [{}]} } }
                """);
            var lawn = pve.GetRegion("lawn")!;
            Assert.Equal((true, true, 1f, 3), (lawn.IsOpened, lawn.IsCompleted, lawn.Explored, lawn.Stars));
            Assert.Equal(("pond", "hedge"), (pve.GetCurrentRegionId(), pve.GetOpeningRegionId()));
            Assert.Equal(("k", true), (pve.GetExistsMatchKey(), pve.IsMatchInProgress("pond")));
            // The game has run on since the time was taken, so a little less than 60 seconds may
            // be left.
            Assert.InRange(pve.GetOpenRegionTimeLeft(), 58, 60);
            Assert.True(conditions.IsMetaUnlock(MetaTypeEnum.PvE));
            // Null accepts any match of the mode, while a name that does not fit the one under way
            // is refused.
            Assert.True(conditions.HasMatchInProgress(GameModeEnum.PvE, null));
            Assert.False(conditions.HasMatchInProgress(GameModeEnum.PvE, "not"));
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Sends inside a turn of the server and then runs the game for a fifth of a second; without
    /// that the caller would look before the message had been handled. Player 1001 must be signed
    /// in, or Find has no client to give.
    /// </summary>
    static void Tell(HeadlessGame game, string command, string arguments)
    {
        game.Server!.Get<Turns>().Run(() => game.Server.Get<Clients>().Find(new(1001))!.Send(command, JObject.Parse(arguments)));
        game.Run(.2);
    }
}
