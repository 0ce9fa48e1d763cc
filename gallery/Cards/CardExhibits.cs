/*
 * Stages the card screens as named exhibits: inventory, card popup, upgrade, level-up, deck
 * copying and tooltip. Each method first opens the inventory tab, either as a new player has it
 * or, through OpenGrownInventory, with made-up levels, rating and money. From there it shows a
 * further window through its presenter, triggers an event, or clicks a button found by name. Cards
 * are looked up by id in the scope's CardService, and the made-up data is sent before the window
 * is shown.
 */
using Engine;
using Halden.App;
using Halden.Cards.CardPopup;
using Halden.Cards.CardUpgrade;
using Halden.Cards.CopyDeck;
using Halden.Cards.Inventory;
using Halden.Cards.PlayerLevelUp;
using Halden.Cards.Tooltips;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Match;
using Halden.Net;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Quillfen.Stratum.Events;

namespace Gallery.Cards;

static class CardExhibits
{
    [Exhibit("inventory_new_player")]
    static Task NewPlayer(Scope scope) => OpenInventory(scope);

    [Exhibit("inventory", typeof(InventoryView), After = 2)]
    static async Task Inventory(Scope scope)
    {
        await OpenGrownInventory(scope);
        await Select(scope, "wasp_jar");
    }

    [Exhibit("inventory_slot", After = 2)]
    static async Task Slot(Scope scope)
    {
        await OpenGrownInventory(scope);
        await Select(scope, "archer");
    }

    /// <summary>
    /// Triggers the event of taking a card directly, so no popup has to be opened first.
    /// </summary>
    [Exhibit("inventory_replace", After = 2)]
    static async Task Replace(Scope scope, EventDispatcher events)
    {
        await OpenGrownInventory(scope);
        events.Trigger(new OnCardPopupTakeCard(Find(scope, "storm_coil")));
    }

    [Exhibit("card_popup", typeof(CardPopupView))]
    static async Task Popup(Scope scope, CardPopupPresenter presenter)
    {
        await OpenGrownInventory(scope);
        await presenter.LoadAndShowWindow(Find(scope, "storm_coil"), interactable: true, default);
    }

    [Exhibit("card_popup_properties")]
    static async Task Properties(Scope scope, CardPopupPresenter presenter)
    {
        await OpenGrownInventory(scope);
        await presenter.LoadAndShowWindow(Find(scope, "barracks"), interactable: true, default);
        await Click(presenter, "nextPage");
    }

    /// <summary>The longest list of values.</summary>
    [Exhibit("card_popup_buff")]
    static async Task Buff(Scope scope, CardPopupPresenter presenter)
    {
        await OpenGrownInventory(scope);
        await presenter.LoadAndShowWindow(Find(scope, "ice_lamp"), interactable: true, default);
        await Click(presenter, "nextPage");
    }

    /// <summary>
    /// Starts from the new player's inventory, because OpenGrownInventory would give balloon_dock a
    /// level like any other card in the service.
    /// </summary>
    [Exhibit("card_popup_locked")]
    static async Task Locked(Scope scope, CardPopupPresenter presenter)
    {
        await OpenInventory(scope);
        await presenter.LoadAndShowWindow(Find(scope, "balloon_dock"), interactable: false, maxLevel: true, default);
        // The path follows the type's name, so renaming CardPopupFeatureView also changes which
        // object is looked for.
        await Click(presenter, nameof(CardPopupFeatureView) + "/button");
    }

    /// <summary>
    /// Relies on the level 5 and 52 exp that OpenGrownInventory sets for barracks by name.
    /// </summary>
    [Exhibit("card_upgrade", typeof(CardUpgradePopupView), After = 2.2)]
    static async Task Upgrade(Scope scope, CardUpgradePopupPresenter presenter)
    {
        await OpenGrownInventory(scope);
        await presenter.LoadAndShowWindow(Find(scope, "barracks"), default);
    }

    [Exhibit("player_level_up", typeof(PlayerLevelUpView), After = 2)]
    static async Task LevelUp(Scope scope, UserController user, PlayerLevelUpPresenter presenter)
    {
        await OpenInventory(scope);
        user.AddPlayerExp(100);
        await presenter.Show(default);
    }

    [Exhibit("copy_deck", typeof(CopyDeckView))]
    static async Task CopyDeck(Scope scope, DeckService decks, CopyDeckPresenter presenter)
    {
        await OpenInventory(scope);
        presenter.Bind(decks.GetActiveDeck());
        await presenter.LoadAndShowWindow(default);
    }

    [Exhibit("card_tooltip")]
    static async Task Tooltip(Scope scope, GuiController gui, GameSettings settings, InventoryPresenter inventory)
    {
        await OpenInventory(scope);
        // The inventory has to be open by now: the tooltip is placed at the Rect of the drum's
        // card there, and a missing card would throw.
        new CardTooltipPool(scope, gui, settings).Spawn(inventory.GetCard(new("drum"))!.Rect, Find(scope, "drum"));
    }

    static ICard Find(Scope scope, string card) => scope.Get<CardService>().GetCardSync(new(card))!;

    static async Task OpenInventory(Scope scope)
    {
        var main = scope.Get<MainPresenter>();
        await main.LoadAndShowWindow(default);
        // Only after the window has been awaited, as the jump works on the tabs of a shown window.
        main.JumpTo(MainScrollTabEnum.Inventory, immediate: true);
    }

    /// <summary>
    /// Opens the collection of a player who has played for some weeks. Only the client is told so; the server's
    /// record stays that of a new player.
    /// </summary>
    static Task OpenGrownInventory(Scope scope)
    {
        const int rating = 900;
        var commands = scope.Get<QvCommandServer>();
        // Spreads levels over 3 to 7 and exp over 3 to 28 by the card's place in the list, the
        // same on each run. The first card (index 0) gets level 3 and exp 3 + 21 = 24; the fifth
        // (index 4) gets level 3 + 12 % 5 = 5 and exp 3 + 49 % 26 = 26.
        var cards = scope.Get<CardService>().GetCards().Index().ToDictionary(
            entry => entry.Item.Id.Value!,
            entry => new OnSyncCardsCommand.CardData { level = 3 + entry.Index * 3 % 5, exp = 3 + (entry.Index + 3) * 7 % 26 });
        // These two replace the computed values, so that the exhibits which show them don't depend
        // on the order of the cards.
        cards["storm_coil"] = new() { level = 4, exp = 24 };
        cards["barracks"] = new() { level = 5, exp = 52 };
        scope.Get<Preferences>().Set("card_kettle_is_new", 1);
        commands.SimulateCommand(new OnSyncUserCommand { data = new() { leagueId = "tin", rating = rating, maxRating = rating, level = 1 } });
        commands.SimulateCommand(new OnSyncCardsCommand { data = cards });
        scope.Get<WalletController>().AddMoney(CurrencyTypeEnum.Soft, 4250);
        return OpenInventory(scope);
    }

    static async Task Select(Scope scope, string card)
    {
        await Wait.Seconds(.2, Timing.Unscaled);
        scope.Get<EventDispatcher>().Trigger(new OnInventoryCardSelected(Find(scope, card)));
    }

    /// <summary>
    /// Waits in unscaled time, so a paused or slowed game clock doesn't hold it up, then looks up
    /// the button by name or path. A name that isn't found throws here instead of leaving the wrong
    /// picture.
    /// </summary>
    static async Task Click(IPresenter window, string button)
    {
        await Wait.Seconds(.2, Timing.Unscaled);
        window.GetView()!.Object.Find(button)!.Get<Button>()!.Click();
    }
}
