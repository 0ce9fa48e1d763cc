/*
 * Plays trainings from the preparation to the results and compares the client's field with the
 * server's battle at each stage. Trainee supplies the actions and the view of the client, BattleOf
 * the server's side, and AssertSameTowers sets them against each other. The end button has two
 * meanings: in the preparation it starts the match, and during the match it ends it. Boards are
 * kept in the preferences, which the tests also read and damage directly.
 */
using Engine;
using Halden.App.States;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Match;
using Halden.Match.Bubbles;
using Halden.Match.Commands;
using Halden.Ui.Kit;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Events;
using Server.Combat;
using Server.Host;
using Server.Matches;
using Server.Players;
using static Tests.Trainee;

namespace Tests;

public sealed class TrainingTests : IDisposable
{
    /// <summary>
    /// The first key holds a JSON array of boards, the second the index of the chosen one as text.
    /// </summary>
    const string boardsKey = "training_maps_3", indexKey = "training_maps_3_index";
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("training");

    public void Dispose() => folder.Delete(recursive: true);

    static PlayerId Me => Get<UserController>().UserId;
    /// <summary>
    /// Fails with a null reference unless the player has a match on the server, so it can't be used
    /// during the preparation.
    /// </summary>
    static Battle BattleOf(HeadlessGame game) => game.Server!.Get<Matches>().Of(Me)!.Battle;
    static string[] SavedNames => [.. JArray.Parse(Get<Preferences>().GetText(boardsKey)).Select(board => (string)board["name"]!)];

    static void BuildForBothSides(Trainee trainee)
    {
        foreach (string side in (string[])["playerButton", "enemyButton"])
        {
            trainee.Game.Click(side);
            foreach (string card in (string[])["relay", "archer", "archer", "barracks"]) trainee.Build(card);
        }
        // Each side has its nexus and four built towers; the last one is the well, which belongs
        // to neither.
        Assert.Equal([5, 5, 1], Towers.CountBy(tower => tower.PlayerId).Select(side => side.Value));
    }

    /// <summary>
    /// Ordering by entity id makes the two lists comparable whatever order each side keeps. Cells
    /// aren't compared.
    /// </summary>
    static void AssertSameTowers(HeadlessGame game) => Assert.Equal(
        BattleOf(game).Towers.Select(tower => (tower.EntityId.Value, tower.Stats.Id, tower.PlayerId, tower.Stats.Level)).OrderBy(tower => tower.Value),
        Towers.Select(tower => (tower.EntityId.Value, tower.SourceId.Value!, tower.PlayerId, tower.Level)).OrderBy(tower => tower.Value));

    /// <summary>
    /// Only for a running match, since the first click must end it. Ended this way, a training
    /// counts as a draw.
    /// </summary>
    static void EndAndLeave(HeadlessGame game)
    {
        game.Click("endButton");
        game.Run(8);
        Assert.Equal("DRAW", game.See("resultLabel").Get<Text>()!.Value);
        game.Click("leaveGameButton");
        game.Run(3);
        Assert.True(Get<GlobalStateController>().IsInMainMenu);
    }

    [Fact]
    public void A_prepared_board_fights_and_earns_nothing_and_a_rated_match_follows()
    {
        using var trainee = new Trainee(folder);
        var game = trainee.Game;
        long coins = Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft);
        BuildForBothSides(trainee);
        // Taken before the match starts, to show that the start moves and changes nothing.
        string[] board = Board;

        game.ClickQuickly("endButton", 5); // It starts the match, and then would end it.
        game.Run(.5);
        Assert.True(Get<GameService>().IsValidGame);
        Assert.Equal(board[3..], Board[3..]); // The well before them may have been captured.
        // The links between towers have to agree with the server's as well, because
        // AssertSameTowers leaves them out.
        Assert.Equal(
            Towers[3..].Select(tower => tower.ParentId),
            Towers[3..].Select(tower => BattleOf(game).Towers.Single(other => other.EntityId == tower.EntityId).ParentId));
        game.Run(40);
        // A pawn that is no longer valid has been in the field and is gone, so fighting did take
        // place.
        Assert.Contains(Get<EntityService>().GetEntities(onlyValids: false), entity => entity is IPawn { IsValid: false });
        AssertSameTowers(game);

        EndAndLeave(game);
        var record = game.Server!.Get<PlayerStore>().Get(Me);
        // The draw of the training appears neither in the rating nor in the three counters nor in
        // the coins.
        Assert.Equal((0, 0, coins), (record.Rating, record.Wins + record.Losses + record.Draws, Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft)));
        game.AssertMirrorsServer();

        // The end of a match has hidden what hangs over the field.
        Get<GlobalStateController>().StartTraining("orchard");
        game.Run(2);
        Assert.Equal(1, game.Root.GetBelow<CombatBubblesHider>().Single().Object.Get<Group>()!.Alpha);
        // This click starts the second training; the one in EndAndLeave ends it.
        game.Click("endButton");
        game.Run(1);
        EndAndLeave(game);

        game.Click("startButton");
        game.Run(18);
        Assert.True(game.Server.Get<Matches>().Of(Me)!.Plan.IsRated);
        // The client's five slots must hold the server's hand in the same order. Empty slots give
        // null and are dropped by OfType.
        Assert.Equal(BattleOf(game).Sides[0].Hand.Cards, Enumerable.Range(0, 5).Select(slot => Held(slot)?.Id.Value).OfType<string>());
        AssertSameTowers(game);

        var hand = new MatchHand(game);
        int place = hand.Find(CardTypeEnum.Tower);
        var tower = hand.Held(place);
        game.Drag(hand.Pixel(place), hand.Pixel(hand.FindGround()));
        game.Run(1);
        Assert.Contains(Towers, built => built.SourceId == tower.Id && built.PlayerId == Me);
        // The played card's slot must hold another card by now.
        Assert.NotEqual(tower, hand.Held(place));
        AssertSameTowers(game);

        static ICard? Held(int slot) => Get<GameDeckController>().PeekFromHand(Me, available: false, slot);
    }

    [Theory]
    [InlineData("playerButton")]
    [InlineData("enemyButton")]
    public void Every_card_can_be_played_without_mana(string side)
    {
        using var trainee = new Trainee(folder, "playroom");
        var game = trainee.Game;
        // The fireball isn't offered in the preparation, only once the match runs.
        Assert.Throws<Xunit.Sdk.XunitException>(() => game.See("cardsContainer/fireball"));
        game.Click("endButton");
        game.Run(1);
        game.Click(side);
        var played = new List<IEntity>();
        // Collects entities as they are created, so one that is gone again half a second later
        // still counts.
        Get<EventDispatcher>().Subscribe<OnEntityCreated>(created => played.Add(created.Entity));

        foreach (var card in Get<CardService>().GetPlayableCardsSync())
        {
            var field = Get<MapController>();
            // Asked anew for each card, because the towers built so far take up cells.
            trainee.Drag($"{card.Id}", field.GetBuildArea(ChosenSide).First(field.IsFree));
            game.Run(.5);
            // The list keeps growing, so the check goes by card and side and not by the last
            // entry.
            Assert.Contains(played, entity => entity.SourceId == card.Id && entity.PlayerId == ChosenSide);
        }
        AssertSameTowers(game);
    }

    [Fact]
    public void A_server_may_close_a_training_s_connection_with_the_news_of_its_end()
    {
        using var trainee = new Trainee(folder);
        var game = trainee.Game;
        game.ExpectErrors("The server closed");
        game.Click("endButton"); // It starts the match.
        game.Run(1);
        var seat = game.Match()!.SeatOf(Me);
        // Both happen in one turn, so the closure follows the news with nothing in between.
        game.Server!.Get<Turns>().Run(() =>
        {
            seat.Game!.Send(new OnMatchDestroyCommand());
            seat.Client!.Close();
        });
        game.Run(8);
        Assert.Equal("DRAW", game.Read("resultLabel"));
    }

    [Fact]
    public void A_tapped_card_is_played_for_the_chosen_side_and_a_refused_one_stays_in_the_list()
    {
        using var trainee = new Trainee(folder);
        // This cell is refused: the field keeps the three towers it began with, two nexuses and
        // the well. The click below then finds the card still in the list.
        trainee.Drag("cannon", new(5, 13));
        Assert.Equal(3, Towers.Length);
        trainee.Game.Click("enemyButton");
        trainee.Game.Click("cardsContainer/cannon");
        trainee.Tap(FindGround());
        // The newest tower is the last in the list.
        Assert.Equal(("cannon", Constants.enemy, true), (Towers[^1].SourceId.Value, Towers[^1].PlayerId, Towers[^1].IsActive));
    }

    [Fact]
    public void Boards_are_saved_renamed_deleted_and_loaded_after_a_restart()
    {
        string[] board;
        using (var trainee = new Trainee(folder))
        {
            // Two letters are refused as a name, and nothing is written to the preferences.
            trainee.Press("createStateButton", "ab");
            Assert.False(Get<Preferences>().Has(boardsKey));
            trainee.Game.Click("closeButton");
            trainee.Press("createStateButton", "empty");
            trainee.Press("createStateButton", "draft");
            BuildForBothSides(trainee);
            board = Board;
            // Saving overwrites the chosen board, so "draft" takes on both the new field and the
            // new name.
            trainee.Press("saveStateButton", "both sides");
            Assert.Equal(["empty", "both sides"], SavedNames);
            trainee.Press("deleteStateButton", option: 0);
            trainee.Game.Click("deleteStateButton"); // Too quick to be meant for the board that is chosen now.
            // With "empty" gone, the remaining board moves to index 0, and the stored index must
            // follow.
            Assert.Equal(("both sides", "0"), (SavedNames.Single(), Get<Preferences>().GetText(indexKey)));
        }
        using (var trainee = new Trainee(folder))
        {
            // Loading has to clear this cannon away, or the boards below would differ.
            trainee.Build("cannon");
            trainee.Press("loadStateButton");
            Assert.Equal(board, Board);
            // A loaded board can still be built on, which accounts for the one extra tower after
            // the start.
            trainee.Build("mage");
            trainee.Game.Click("endButton");
            trainee.Game.Run(1);
            Assert.Equal(board.Length + 1, Towers.Length);
            AssertSameTowers(trainee.Game);
        }
    }

    [Fact]
    public void Boards_that_do_not_fit_are_refused_and_cost_neither_the_field_nor_the_others()
    {
        // Entities 0 to 2 are the towers the map begins with, and 3 is the archer built below. The
        // cases cover an unknown card, two bad places, a wrong side, a changed or missing tower of
        // the map, and another map.
        const string unfit = "This board is damaged or out of date", elsewhere = "This board belongs to another map";
        (Action<JToken> Damage, string Hint)[] cases =
        [
            (board => board["entities"]![3]!["card_id"] = "gone", unfit),
            (board => board["entities"]![3]!["position"] = new JArray(40, 2), unfit),
            (board => board["entities"]![3]!["position"] = board["entities"]![0]!["position"], unfit),
            (board => board["entities"]![3]!["faction"] = 2, unfit),
            (board => board["entities"]![2]!["card_id"] = "archer", unfit),
            (board => board["entities"]![1]!.Remove(), unfit),
            (board => board["map_id"] = "orchard", elsewhere),
        ];
        JToken sound;
        using (var first = new Trainee(folder))
        {
            first.Build("archer");
            first.Press("createStateButton", "sound");
            sound = JArray.Parse(Get<Preferences>().GetText(boardsKey))[0];
        }
        // Each case damages its own copy, so the faults don't add up.
        var boards = new JArray(cases.Select(_ => sound.DeepClone()));
        foreach (var (board, (damage, _)) in boards.Zip(cases)) damage(board);
        // This one can't even be listed, so it is absent from the names at the end.
        boards.Add(new JObject { ["entities"] = "nonsense" });

        using var trainee = new Trainee(folder, prepare: () => Get<Preferences>().Set(boardsKey, boards.ToString()));
        trainee.Build("cannon");
        string[] before = Board;
        // The index of a case is also its option in the popup, because the unreadable board comes
        // after all of them.
        foreach (var (option, (_, hint)) in cases.Index())
        {
            trainee.Press("loadStateButton", option: option);
            Assert.Equal(hint, trainee.Game.Hint());
        }
        // The board of the other map is still chosen from the last round. Saving over it is
        // refused, so it keeps its name.
        trainee.Press("saveStateButton", "renamed");
        Assert.Equal(elsewhere, trainee.Game.Hint());
        Assert.Equal(before, Board);
        trainee.Press("createStateButton", "new");
        // Seven boards survive unchanged although none could be loaded, and the new one is added
        // behind them.
        Assert.Equal([.. cases.Select(_ => "sound"), "new"], SavedNames);
    }

    [Fact]
    public void A_damaged_list_of_boards_is_an_empty_one()
    {
        // Text that isn't valid JSON, so no board can be read from it.
        using var trainee = new Trainee(folder, prepare: () => Get<Preferences>().Set(boardsKey, "[{"));
        trainee.Game.Click("stateButton");
        Assert.Equal("Damaged boards were left out", trainee.Game.Hint());
        Assert.False(trainee.Game.See("loadStateButton").Get<KitButton>()!.IsInteractable);
    }

    [Fact]
    public void On_a_survival_map_the_camps_fight()
    {
        using var trainee = new Trainee(folder, "survival_2");
        trainee.Game.Click("endButton");
        trainee.Game.Run(45);
        // No card was played, so the pawns come from the map itself.
        Assert.Contains(Get<EntityService>().GetEntities(onlyValids: false), entity => entity is IPawn);
        AssertSameTowers(trainee.Game);
        EndAndLeave(trainee.Game);
    }

    [Fact]
    public void A_server_that_refuses_the_training_leaves_nobody_waiting()
    {
        using var trainee = new Trainee(folder);
        // Turned off only after the preparation was reached, so the refusal meets the start of the
        // match.
        trainee.Game.Server!.Get<DeveloperMode>().IsOn = false;
        trainee.Game.ExpectErrors("developer mode");
        // The refusal comes out of the click as an exception, and the fatal window then offers the
        // way back to the menu.
        trainee.Game.Fail(() => Assert.Throws<AggregateException>(() => trainee.Game.Click("endButton")));
        trainee.Game.Run(1);
        trainee.Game.Click("restartButton");
        trainee.Game.Run(6);
        Assert.True(Get<GlobalStateController>().IsInMainMenu);
    }
}
