/*
 * Plays the cards page as a player would, with clicks, drags and key edits on a headless client,
 * and compares the resulting decks and collection with expected lists. Most tests start from a
 * Collector, which signs in, grants the cards of a rating and opens the inventory tab. Its Deck
 * and Grid are read afresh on each access, so a value kept in a local is a snapshot of the earlier
 * state. Time passes through Game.Run, which lets animations and rebuilds finish before the next
 * step. An empty slot appears as an empty string.
 */
using Engine;
using Halden.App;
using Halden.Cards.CopyDeck;
using Halden.Cards.Inventory;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Profile;
using Halden.Match;
using Halden.Net;
using Halden.Ui.Home;
using Halden.Ui.Main;
using Halden.Ui.Views;
using Quillfen.Stratum.Events;

namespace Tests;

public sealed class DeckEditorTests
{
    [Theory]
    [InlineData("button")]
    [InlineData("popup")]
    [InlineData("drag")]
    [InlineData("drag the slot")]
    public void A_new_card_takes_the_place_of_another_in_a_full_deck(string way)
    {
        // A rating of 100 leaves two open cards outside the full deck, ram_shed and ice_lamp, so
        // one can go in and the other shows that nothing else moved.
        using var player = new Collector(bestRating: 100);
        var game = player.Game;
        // Built before any input, because Deck changes with it. The new card has to land in the
        // very slot that cannon had.
        string[] expected = [.. player.Deck.Select(card => card == "cannon" ? "ram_shed" : card)];

        if (way == "drag") Collector.Drag(game, Collector.Item("ram_shed"), Collector.Item("cannon"));
        else if (way == "drag the slot") Collector.Drag(game, Collector.Item("cannon"), Collector.Item("ram_shed"));
        else
        {
            player.Choose("ram_shed", way == "button" ? "addButton" : "infoButtonNoPrice");
            if (way == "popup") game.Click("CardPopupView/addButton");
            // With a full deck, the add button only starts a replacement. The card to give up is
            // picked by the next click.
            game.See("oneCardContainer");
            game.Click(Collector.Item("cannon"));
        }

        game.Run(.3);
        Assert.Equal(expected, player.Deck);
        // Sorted here, so that the check does not depend on the sort mode of the collection.
        Assert.Equal(["cannon", "ice_lamp"], player.Grid.Order());
        Assert.False(player.Get<MainPresenter>().IsLocked);
        game.AssertMirrorsServer(Collector.Id);
    }

    [Fact]
    public void Escape_gives_up_a_replacement()
    {
        using var player = new Collector(bestRating: 100);
        string[] deck = player.Deck;
        player.Choose("ram_shed", "addButton");

        // Comes before the click on cannon, since that click would complete the swap if the
        // replacement were still pending.
        player.Game.PressEscape();
        player.Game.Click(Collector.Item("cannon"));

        Assert.Equal(deck, player.Deck);
        Assert.Contains("ram_shed", player.Grid);
    }

    [Fact]
    public void Drops_swap_slots_fill_the_first_gap_and_never_double_a_card()
    {
        using var player = new Collector(bestRating: 100);
        var game = player.Game;
        // From here on this copy is the model: each gesture is repeated on it by hand and then
        // compared with the real deck.
        string[] deck = player.Deck;

        Collector.Drag(game, Collector.Item(deck[0]), Collector.Item(deck[9]));
        (deck[0], deck[9]) = (deck[9], deck[0]);
        Assert.Equal(deck, player.Deck);

        // Both cards lie in the collection, so the drop has no slot to change.
        Collector.Drag(game, Collector.Item("ram_shed"), Collector.Item("ice_lamp"));
        Assert.Equal(deck, player.Deck);

        // Removal leaves a gap at index 7, and the cards behind it do not move up.
        player.Choose(deck[7], "removeButton");
        deck[7] = "";
        Collector.Drag(game, "InventoryView/card_none", Collector.Item(deck[1]));
        game.Run(1);
        // Brings the inventory tab back to the front, so the next drags do not depend on where the
        // last gesture left the pages.
        player.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Inventory, immediate: true);
        game.Run(.2);
        Assert.Equal(deck, player.Deck);

        // A card dropped on the gap trades places with it: the card goes to index 7 and the gap to
        // index 2, which ice_lamp then fills.
        Collector.Drag(game, Collector.Item(deck[2]), "InventoryView/card_none");
        (deck[2], deck[7]) = (deck[7], deck[2]);
        Collector.Drag(game, Collector.Item("ice_lamp"), "InventoryView/card_none");
        deck[2] = "ice_lamp";
        Assert.Equal(deck, player.Deck);
        game.AssertMirrorsServer(Collector.Id);
    }

    [Fact]
    public void The_next_match_deals_the_edited_deck_also_after_a_restart()
    {
        // A Collector deletes its folder when disposed, so this test keeps its own folder to carry
        // the saved state through three sessions.
        var folder = Directory.CreateTempSubdirectory("cards");
        string[] edited;
        // Only grants the cards on the server. The session ends at once, and the next one signs in
        // with them.
        using (var game = SignedIn.EnterMenu(folder)) Collector.GiveCards(game, TheGame.GetClass<UserController>().UserId, bestRating: 40);
        using (var game = Return())
        {
            game.Click("tab_inventory");
            game.Run(1);
            Collector.Drag(game, Collector.Item("ice_lamp"), Collector.Item("archer"));
            edited = Collector.DeckOf(game);
            // Without this check a drag that did nothing would still pass, as the untouched deck
            // would match itself after the restart.
            Assert.Contains("ice_lamp", edited);
        }
        using (var game = Return())
        {
            Assert.Equal(edited, Collector.DeckOf(game));
            game.Click("startButton");
            game.Run(12);
            var dealt = TheGame.GetClass<GameService>().CurrentGame!.CustomPlayerDeck!;
            // Both sides are sorted, because only the set of dealt cards matters here and not
            // their order.
            Assert.Equal(edited.Order(), dealt.Select(card => card.Value).Order());
        }
        folder.Delete(recursive: true);

        // The caller owns the returned game and must dispose of it before the folder is opened
        // again or deleted.
        HeadlessGame Return()
        {
            var game = SignedIn.Start(folder);
            game.Run(5);
            return game;
        }
    }

    [Fact]
    public void A_name_is_plain_and_short_and_stays_on_the_deck_that_was_being_renamed()
    {
        using var player = new Collector();
        var game = player.Game;
        var decks = player.Get<DeckService>();
        // The tagged word takes 25 characters, so a cut at 30 keeps both tags and five of the
        // hundred letters.
        string pasted = "<color=red>Колода</color>" + new string('я', 100);
        player.Get<Clipboard>().Text = pasted;

        game.Click("editDeckNameButton");
        game.App.Keyboard.Edit(EditCommand.Paste);
        // Neither a rebuild nor a switch of decks takes the text away from under the caret.
        decks.SetActiveDeck(decks.GetDeck("2")!);
        game.Run(.2);
        // The rename began on the first deck, and this click both ends it and opens another deck.
        // The text must go to the first.
        game.Click("deck_button_1");
        game.Run(.2);
        Assert.Equal([pasted[..30], "", "", "", ""], decks.GetDecks().Select(deck => deck.Name));
        Assert.Equal(("1", ""), (decks.GetActiveDeck().Id, game.See("deckNameInputField").Get<TextField>()!.Value));

        game.Click("deck_button_0");
        game.Run(1);
        player.Choose("archer", "removeButton");
        // The stored name keeps its tags, as the check of the names above shows. They are taken
        // out for display.
        Assert.Equal(Markup.Plain(pasted[..30]), player.Game.Read("HomeView/deckNameLabel"));
        game.Look();
        game.AssertMirrorsServer(Collector.Id);
    }

    [Fact]
    public void A_deck_for_which_the_server_has_no_name_takes_one()
    {
        using var player = new Collector();
        // Puts a null name on the active deck, as a sync from the server may, before the rename
        // starts from it.
        player.Get<QvCommandServer>().SimulateCommand<OnSyncDeckCommand>("""{"data": {"0": {"name": null}}}""");
        player.Get<Clipboard>().Text = "Toys";
        player.Game.Click("editDeckNameButton");
        player.Game.App.Keyboard.Edit(EditCommand.Paste);
        player.Game.App.Keyboard.Edit(EditCommand.Enter);
        player.Game.Run(.2);
        Assert.Equal("Toys", player.Get<DeckService>().GetActiveDeck().Name);
    }

    [Theory]
    [InlineData("click")]
    [InlineData("drag")]
    [InlineData("locked")]
    public void The_press_that_ends_a_rename_goes_to_the_card_under_it(string way)
    {
        using var player = new Collector(bestRating: 100);
        var game = player.Game;
        string open = player.Grid[0];
        var locked = game.See("closedCardsContainer").GetBelow<HomeCardView>().First().Card!;
        game.Click("editDeckNameButton");
        player.Get<Clipboard>().Text = "Toys";
        // No Enter follows, so the rename is still open and the press below has to end it and also
        // reach the card.
        game.App.Keyboard.Edit(EditCommand.Paste);

        switch (way)
        {
            case "click":
                game.Click(Collector.Item(open));
                game.See($"{Collector.Item(open)}/addButton");
                break;
            case "drag":
                Collector.Drag(game, Collector.Item(open), Collector.Item(player.Deck[3]));
                Assert.Equal(open, player.Deck[3]);
                break;
            default:
                game.Click(Collector.Item(locked.Id.Value!));
                game.Run(.2);
                Assert.Equal(locked, game.See("CardPopupView").GetBelow<BaseCardView>().Single().Card);
                break;
        }
        Assert.Equal("Toys", player.Get<DeckService>().GetActiveDeck().Name);
    }

    [Fact]
    public void An_empty_deck_that_is_chosen_during_the_slide_in_shows_no_cards()
    {
        using var player = new Collector();
        foreach (int deck in (int[])[1, 0, 2]) player.Game.Click($"deck_button_{deck}");
        player.Game.Run(2);
        Assert.All(player.Game.Root.GetBelow<HomeActiveDeckView>(), view => Assert.Empty(view.Object.GetBelow<BaseCardView>()));
        // An empty deck averages to 0, and all 16 owned cards are back in the collection.
        Assert.Equal(("0", 16), (player.Game.Read("InventoryView/averageManaLabel"), player.Grid.Length));
    }

    [Fact]
    public void The_sort_button_and_a_rebuild_agree_and_a_negative_mode_is_the_first()
    {
        using var player = new Collector(bestRating: 3000);
        var cards = player.Get<CardService>();
        ICard CardOf(string id) => cards.GetCardSync(new(id))!;
        player.Get<Preferences>().Set("inventory_sort_mode", -4);
        // In the order in which the button steps through the modes: mana, count of the first
        // requirement, rarity.
        Func<string, int>[] keys = [id => CardOf(id).RequiredMana, id => CardOf(id).Reqs[0].count, id => (int)CardOf(id).Rarity];

        player.Get<InventoryPresenter>().ApplyDeck();
        player.Game.Run();
        foreach (var key in keys)
        {
            string[] sorted = player.Grid;
            // Compares keys and not cards, so cards with equal keys may stand in any order.
            Assert.Equal(sorted.Select(key).Order(), sorted.Select(key));
            player.Get<InventoryPresenter>().ApplyDeck();
            player.Game.Run();
            // Stricter than the check above: a rebuild must also keep the order of cards with
            // equal keys.
            Assert.Equal(sorted, player.Grid);
            player.Game.Click("sortButton");
        }
        Assert.Equal($"{player.Grid.Length + player.Deck.Length} of {Arena.Cards.Cards.Count()}", player.Game.Read("cardCounterLabel"));
    }

    [Fact]
    public void A_card_of_the_last_row_scrolls_into_reach_and_can_be_carried_up_to_the_deck()
    {
        using var player = new Collector(bestRating: 3000);
        var game = player.Game;
        // The empty deck's longer collection leaves hidden items behind, which are no rows.
        foreach (int deck in (int[])[1, 0]) game.Click($"deck_button_{deck}");
        string last = player.Grid[^1], first = player.Deck[0];
        // Selects by event, because a click would need the item to be within reach already.
        player.Get<EventDispatcher>().Trigger(new OnInventoryCardSelected(player.Get<CardService>().GetCardSync(new(last))));
        game.Run(1);
        var button = game.App.Screen.ToPixels(game.See($"{Collector.Item(last)}/addButton").Rect.Corner(0));
        Assert.InRange(button.Y, 200, 1800);

        var start = game.App.Screen.ToPixels(game.See(Collector.Item(last)).Rect.Position);
        // Held at a height of 1750 pixels without release: from 600, for example, the way is 1150.
        // The second that follows gives the list time to scroll.
        game.Drag(Collector.Item(last), 0, 1750 - start.Y, release: false);
        game.Run(1);
        // The position of the target is read only now, since scrolling has moved it.
        game.App.Pointers.Up(Pointer.Mouse, game.App.Screen.ToPixels(game.See(Collector.Item(first)).Rect.Position));
        Assert.Equal(last, player.Deck[0]);
    }

    [Theory]
    [InlineData("archer,,bolt", true)]
    [InlineData("archer,rocket", false)]
    [InlineData(",,", false)]
    public void A_deck_is_copied_only_when_it_has_cards_and_the_player_owns_them(string cards, bool isCopied)
    {
        using var player = new Collector();
        var copy = player.Get<CopyDeckPresenter>();
        string[] before = player.Deck, source = cards.Split(',');
        copy.Bind(new([.. source.Select(card => new CardId(card))]));
        player.Game.Await(copy.LoadAndShowWindow(default));
        player.Game.Run(.5);

        player.Game.Click("replaceButton");
        player.Game.Run(.2);
        // Three copied slots and 13 empty ones make the 16 of a deck. The gap between archer and
        // bolt stays where it was.
        Assert.Equal(isCopied ? [.. source, .. Enumerable.Repeat("", 13)] : before, player.Deck);
        // A refused copy leaves the window open.
        Assert.Equal(!isCopied, copy.IsShown);
        player.Game.AssertMirrorsServer(Collector.Id);
    }
}
