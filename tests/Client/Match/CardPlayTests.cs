/*
 * Plays cards from the hand of a running match and checks what becomes of the card, the board and
 * the mana. MatchHand supplies the game with its server, finds slots and free ground, and turns
 * both into pixels for Game.Drag. A drag that ends where it began is a tap, and a tap on a card
 * selects its slot. After the release the card waits for the server, so the tests run the game
 * before they look at the outcome. Most outcomes are read from the field and from AssertAtRest,
 * which is given the slot to check.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Halden.Match;
using Halden.Match.Battle;
using Halden.Match.Bubbles;
using Halden.Match.Hand;
using Halden.Match.Input;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using Server.Matches;

namespace Tests;

public class CardPlayTests
{
    [Theory]
    [InlineData("out of the hand")]
    [InlineData("over the field")]
    [InlineData("tapped onto the field")]
    public void A_card_is_played_where_the_pointer_lets_it_go(string way)
    {
        using var hand = new MatchHand();
        int slot = hand.Find(CardTypeEnum.Tower);
        var card = hand.Held(slot);
        var cell = hand.FindGround();
        if (way == "out of the hand") hand.Game.Drag(hand.Pixel(slot), hand.Pixel(cell));
        else
        {
            // The tap chooses the card, and the second gesture starts on the field: from cell 5, 8
            // to the target, or as a tap on the target itself.
            hand.Game.Drag(hand.Pixel(slot), hand.Pixel(slot));
            Assert.Equal(slot, hand.Deck.GetSelectedSlotIndex(hand.Player));
            hand.Game.Drag(hand.Pixel(way == "over the field" ? new MapCell(5, 8) : cell), hand.Pixel(cell));
        }
        // Read before the game runs on, while the server has not answered yet.
        Assert.Equal(CardDrag.StateEnum.Waiting, hand.State(slot));
        hand.Game.Run(1);
        var tower = Assert.IsType<Tower>(hand.Field.GetEntity(cell));
        Assert.Equal((card.Id, hand.Player), (tower.SourceId, tower.PlayerId));
        // The slot has been filled again with another card of the deck.
        Assert.NotEqual(card, hand.Held(slot));
        hand.AssertAtRest(slot);
    }

    [Theory, InlineData(0), InlineData(1)]
    public void The_name_of_a_card_stays_in_the_window_over_the_outermost_columns(int side)
    {
        using var hand = new MatchHand();
        int slot = hand.Find(CardTypeEnum.Tower);
        var board = hand.Field.Bounds;
        // Side 0 gives the first column and side 1 the last, as Width - 1 is added to the lowest
        // one.
        var cell = new MapCell(board.Low.X + side * (board.Width - 1), 3);
        // The button stays down, because the name is shown only while the card is held over the
        // board.
        hand.Game.Drag(hand.Pixel(slot), hand.Pixel(cell), release: false);
        hand.Game.Run(.5);
        var name = hand.Game.Root.GetBelow<CardPreviewTextBubble>().Single().Object.GetBelow<Text>().Single().Rect;
        var screen = hand.Game.App.Screen;
        Assert.InRange(screen.ToPixels(name.Corner(0)).X, 0, screen.Pixels.X);
        Assert.InRange(screen.ToPixels(name.Corner(2)).X, 0, screen.Pixels.X);
    }

    [Fact]
    public void A_spell_that_ends_at_once_is_cast_and_paid_for()
    {
        using var hand = new MatchHand();
        // Cards are played straight from the server's hand until "mend" comes up. The build is
        // then asked for by the card's id, with no slot or pointer involved.
        var side = hand.Game.Server!.Get<Matches>().Of(hand.Player)!.Seats.Single().Side;
        while (!side.Hand.Holds("mend")) side.Hand.Play(side.Hand.Cards.First());
        var mana = MatchHand.Get<ManaController>();
        int before = mana.GetManaAmount(hand.Player);

        var place = Map.CellToWorld2D(hand.FindGround());
        var casting = MatchHand.Get<BuildRequests>().Build(new("mend"), hand.Player, place, isFree: false, isBonusCard: false);
        // The task has to come to an end with true. A spell leaves no tower on the field by which
        // its success could be seen.
        Assert.True(hand.Game.Await(casting));
        Assert.True(mana.GetManaAmount(hand.Player) < before);
    }

    /// <param name="report">What the server hears; nothing when the card is dragged beside the board, or waits for another.</param>
    [Theory]
    [InlineData(5, 1, "This place is taken", "obstacle")]
    [InlineData(0, 2, "Nothing can be built here", "obstacle")]
    [InlineData(5, 11, "Build on one of the marked cells", "no_build_area")]
    [InlineData(5, 17, "That is off the board", null)]
    [InlineData(5, 17, "That is off the board", "no_build_area", true)]
    [InlineData(null, null, "Not enough mana", "no_mana")]
    [InlineData(null, null, "One card at a time", null)]
    public void A_card_that_cannot_be_played_returns_and_the_player_reads_why(int? x, int? y, string reason, string? report, bool isTapped = false)
    {
        using var hand = new MatchHand();
        int slot = hand.Find(CardTypeEnum.Tower);
        var card = hand.Held(slot);
        // Without coordinates the ground is free, so only the lack of mana or the lock can turn
        // the card away.
        var cell = x == null ? hand.FindGround() : new(x.Value, y!.Value);
        if (reason == "Not enough mana") MatchHand.Get<ManaController>().SetManaAmount(hand.Player, 0);
        // Stands for another card that is still under way. The lock is needed only during the drag
        // and is taken off before the game runs on.
        hand.Deck.IsLocked = reason == "One card at a time";
        List<string> log = [];
        void Hear(string text, string stackTrace, ConsoleLineKind kind) => log.Add(text);
        // The event belongs to the type and outlives the test, so the handler is taken off again
        // before the asserts, where a failure would skip the rest.
        EngineConsole.Received += Hear;
        if (isTapped) hand.Game.Drag(hand.Pixel(slot), hand.Pixel(slot));
        // A tapped card was chosen by the line before, so this gesture begins and ends on the
        // target cell.
        hand.Game.Drag(isTapped ? hand.Pixel(cell) : hand.Pixel(slot), hand.Pixel(cell));
        hand.Deck.IsLocked = false;
        hand.Game.Run(.5);
        EngineConsole.Received -= Hear;
        Assert.Equal(report != null, log.Exists(line => line.Contains("xserver.failed_use_card") && line.Contains($"\"{report}\"")));
        Assert.Equal(reason, hand.Game.See("HintView/text").Get<Text>()!.Value);
        Assert.Equal(card, hand.Held(slot));
        // Asked only for free ground, since the other cells may hold something from the start.
        if (x == null) Assert.False(hand.Field.HasEntity(cell));
        hand.AssertAtRest(slot);
    }

    /// <param name="seconds">Between the two cards. The first is answered after one, when the second may still be on its way back.</param>
    [Theory]
    [InlineData(.2)]
    [InlineData(.7)]
    public void A_second_card_comes_back_while_the_first_is_unanswered(double seconds)
    {
        using var hand = new MatchHand();
        var game = hand.Game;
        int slot = hand.Find(CardTypeEnum.Tower), other = 3;
        var card = hand.Held(other);
        // Set once the hand is ready, so that only the cards played from here on wait this long
        // for their answer.
        game.RoundTrip = 1;
        game.Drag(hand.Pixel(slot), hand.Pixel(hand.FindGround()));
        game.Run(seconds);
        game.Drag(hand.Pixel(other), hand.Pixel(hand.FindGround()));
        game.Run(.1);
        // Apart from the drags, .3 or .8 has passed, less than the round trip of 1. The second
        // card is therefore back in view before the first one is answered.
        Assert.Contains(game.Root.GetBelow<GameCardView>(), view => view.CurrentCard == card && view.Object.Find("container")!.IsLive);
        game.Run(1);
        // The whole hand is checked, because the late answer to the first card must not disturb
        // the slot of the second.
        for (int place = 0; place < 4; place++) hand.AssertAtRest(place);
        hand.AssertMirrorsServer();
    }

    [Fact]
    public void A_card_that_was_played_before_a_long_outage_is_answered_after_it()
    {
        using var hand = new MatchHand();
        int slot = hand.Find(CardTypeEnum.Tower);
        hand.Game.IsServerAsleep = true;
        // Dropped while the server sleeps, so the card stays unanswered through the outage of 33.
        // The 8 after it leave time for the answer to arrive.
        hand.Game.Drag(hand.Pixel(slot), hand.Pixel(hand.FindGround()));
        hand.Game.Run(33);
        hand.Game.IsServerAsleep = false;
        hand.Game.Run(8);
        hand.AssertAtRest(slot);
        hand.AssertMirrorsServer();
    }

    [Fact]
    public void The_cards_of_a_new_deck_stay_when_one_of_the_old_deck_is_answered()
    {
        using var hand = new MatchHand();
        int slot = hand.Find(CardTypeEnum.Tower);
        hand.Game.RoundTrip = 1;
        hand.Game.Drag(hand.Pixel(slot), hand.Pixel(hand.FindGround()));
        CardId[] deck = [new("relay"), new("archer"), new("cannon"), new("mage"), new("barracks")];
        // The deck is replaced while the tower of the old one is still on its way. Its answer
        // arrives during the next run and must not draw a fifth card into the slot, so the hand
        // still shows the first four of the five.
        hand.Deck.SetPlayerDeck(hand.Player, deck);
        hand.Game.Run(2);
        Assert.Equal(deck[..4], Enumerable.Range(0, 4).Select(place => hand.Held(place).Id));
        hand.AssertAtRest(slot);
    }

    [Fact]
    public void A_bonus_card_costs_no_mana_and_one_that_comes_back_is_still_known_to_be_its_givers()
    {
        using var hand = new MatchHand();
        var card = hand.Held(hand.Find(CardTypeEnum.Tower));
        var giver = new EntityId(7);
        hand.Deck.SetBonusCard(hand.Player, card, giver);
        hand.Deck.SelectBonusSlot(hand.Player, true);
        // Cell 5, 1 is taken, so the card comes back. Both the card and the entity that gave it
        // must be kept.
        MatchHand.Get<EventDispatcher>().Trigger(new OnTryBuildTowerFromHand(hand.Pixel(new MapCell(5, 1))));
        hand.Game.Run(.5);
        Assert.Equal((card, giver), (hand.Deck.GetBonusCard(hand.Player), hand.Deck.GetBonusCardSourceEntityId(hand.Player)));

        var side = hand.Game.Match()!.Seats.Single().Side;
        side.BonusCard = card.Id.Value;
        // With no mana on the server or on the client, the tower can stand only if the bonus card
        // is free on both sides.
        side.Mana = 0;
        MatchHand.Get<ManaController>().SetManaAmount(hand.Player, 0);
        var cell = hand.FindGround();
        // The slot is chosen anew for the second try.
        hand.Deck.SelectBonusSlot(hand.Player, true);
        MatchHand.Get<EventDispatcher>().Trigger(new OnTryBuildTowerFromHand(hand.Pixel(cell)));
        hand.Game.Run(.5);
        Assert.True(hand.Field.HasEntity(cell));
    }

    /// <summary>The introduction is over when the server takes the first card, and not before.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hand_is_dealt_when_the_match_begins(bool isSkipped)
    {
        using var hand = new MatchHand(6);
        var introduction = hand.Game.Root.GetBelow<GameDelayAnimationView>().Single();
        // The task ends by itself when the introduction has run its course, and as cancelled when
        // it is skipped.
        var end = introduction.WaitDelay(default);
        Assert.False(end.IsCompleted);
        if (isSkipped) introduction.Skip();
        while (!end.IsCompleted) hand.Game.Run();
        Assert.Equal(isSkipped, end.IsCanceled);
        // A skip does not make the server take cards sooner, so the 6 given to MatchHand are
        // waited out here. Without a skip the loop has already done so.
        if (isSkipped) hand.Game.Run(6);

        int slot = hand.Find(CardTypeEnum.Tower);
        var cell = hand.FindGround();
        hand.Game.Drag(hand.Pixel(slot), hand.Pixel(cell));
        hand.Game.Run(1);
        Assert.True(hand.Field.HasEntity(cell));
        Assert.Equal(1, MatchHand.Get<World>().MainCamera!.Object.Get<CombatCamera>()!.Zoom);
    }

    [Fact]
    public void A_match_may_end_under_a_card_that_is_being_dragged()
    {
        using var hand = new MatchHand();
        int slot = hand.Find(CardTypeEnum.Tower);
        hand.Game.Drag(hand.Pixel(slot), hand.Pixel(hand.FindGround()), release: false);
        Assert.Equal(CardDrag.StateEnum.OverMap, hand.State(slot));
        // Ends the match while the button is still down. The card in hand and the radii drawn for
        // it have to be gone afterwards.
        MatchHand.Get<GameController>().ForceEndGame();
        hand.Game.Run(8);
        Assert.Equal(default, MatchHand.Get<GameController>().DragCard);
        Assert.Empty(Helper.FindSceneObject("attack_radii", create: true)!.Children);
        // The release comes after the match is over. Nothing is asserted behind it: the test
        // passes when neither the release nor the next frame throws.
        hand.Game.App.Pointers.Up(Pointer.Mouse, default);
        hand.Game.Run();
    }

    [Theory]
    [InlineData("dragged out of the hand")]
    [InlineData("dragged over the field")]
    [InlineData("held over the field")]
    public void A_card_under_which_the_window_is_minimised_comes_back_to_the_hand(string way)
    {
        using var hand = new MatchHand();
        int slot = hand.Find(CardTypeEnum.Tower);
        var (card, cell) = (hand.Held(slot), hand.FindGround());
        // Only the first way has "hand" in its name and starts at the slot. The held card is
        // pressed on the free cell and not moved from there.
        var start = way.Contains("hand") ? hand.Pixel(slot) : hand.Pixel(cell);
        hand.Game.Drag(hand.Pixel(slot), hand.Pixel(slot));
        hand.Game.Drag(start, way.Contains("held") ? start : hand.Pixel(new MapCell(5, 8)), release: false);
        Assert.Equal(CardDrag.StateEnum.OverMap, hand.State(slot));
        // The press is cancelled, not released, so the card must not be played even where it lies
        // over free ground.
        hand.Game.App.Pointers.CancelPress(Pointer.Mouse);
        hand.Game.Run(1);
        hand.AssertAtRest(slot);
        Assert.Equal((card, false), (hand.Held(slot), hand.Field.HasEntity(cell)));
    }

    [Fact]
    public void A_card_that_is_held_while_the_window_is_resized_shows_where_it_would_land()
    {
        using var hand = new MatchHand();
        var game = hand.Game;
        game.Drag(hand.Pixel(hand.Find(CardTypeEnum.Tower)), hand.Pixel(new MapCell(8, 8)), release: false);
        game.App.Screen.Resize(1600, 1920);
        game.Run(.1);
        var preview = Helper.FindSceneObject("attack_radii", create: true)!.GetBelow<PlacementPreview>().Single();
        var pointer = game.App.Pointers[Pointer.Mouse];
        // The pointer rests on the same pixel, but the resize may have put other ground under it.
        // The preview has to follow without a move of the pointer.
        Assert.Equal(Map.WorldToCell(Helper.GetWorldFromScreen2D(MatchHand.Get<World>().MainCamera!, pointer.Position)), preview.Cell);
    }

    [Fact]
    public void The_last_card_of_a_deck_leaves_its_place_empty()
    {
        using var hand = new MatchHand();
        // The only card of the new deck lies in slot 0, and no other can take its place once it is
        // played.
        hand.Deck.SetPlayerDeck(hand.Player, [hand.Held(hand.Find(CardTypeEnum.Tower)).Id]);
        var cell = hand.FindGround();
        hand.Game.Drag(hand.Pixel(0), hand.Pixel(cell));
        hand.Game.Run(1);
        Assert.True(hand.Field.HasEntity(cell));
        Assert.Null(hand.Game.See("cards/0").Get<GameCardView>()!.CurrentCard);
        Assert.False(hand.Game.See("cards/0").Find("container")!.IsLive);
    }
}
