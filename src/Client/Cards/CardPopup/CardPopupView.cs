/*
 * Shows one card at one level and lets the player upgrade it or move it in and out of the deck.
 * ApplyCard and OnUserCardChanged only note what has changed and set isDirty; LateTick then runs
 * UpdateView once, however many changes the frame brought. UpdateView fills in texts and buttons
 * at once, then loads the card, the pages and the figure under a token that the next update or
 * Disabled cancels. The add and remove buttons are passed on as events, while a purchase is made
 * here.
 */
using Engine;
using Halden.Cards.CardUpgrade;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Scenarios;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Hint;
using Halden.Ui.Kit;
using Halden.Ui.NotEnoughMoney;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.CardPopup;

/// <summary>A card at one level: its figure, what it is for, its numbers on pages, and what the player can do with it.</summary>
[Template("card_popup")]
public sealed class CardPopupView : Popup, ILateTickable
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly CardUpgradePopupPresenter cardUpgradePopupPresenter = null!;
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly NotEnoughMoneyPopupPresenter notEnoughMoneyPopupPresenter = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    [ZInject] readonly UserController userController = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;

    readonly Image stage = Stage(Rarity.Common, 748);
    readonly CardPreview preview = new();
    readonly Text titleLabel = Title("", 66);
    readonly CardChips chips = new();
    readonly BaseCardView baseCardView = new(206);
    readonly KitButton closeButton = Close().Pin(1, 1, -69, -69);

    readonly Text levelLabel = Label("", 36), nextLevelLabel = Label("", 36);
    readonly CardProgressBarView cardProgressBarView = new();
    readonly Stack progress = Row(32), nextLevel = Row(12);
    readonly CardPages pages = new();

    readonly Stack actions = Row(24), upgradeExpContainer = Row(8);
    readonly KitButton addButton = new(Tone.Blue, Icon("plus", 38), Label(Tone.Blue, "card_btn_use", 40));
    readonly KitButton removeButton = new(Tone.Slate, Icon("minus", 38), Label(Tone.Slate, "card_btn_remove", 40));
    readonly PriceButtonWidget upgradeButton = new(Tone.Lime, "card_btn_upgrade", 50);
    readonly Text expLabel = Ink("", 30);

    CardPopupTooltip tooltip = null!;
    ICard? currentCard;
    int currentLevel;
    /// <summary>
    /// With isOwnLevel the shown level follows the player's: opened at level 4, the popup turns to
    /// 5 after an upgrade. Opened at another level, it stays there.
    /// </summary>
    bool interactable, isOwnLevel, isDirty;
    /// <summary>
    /// Belongs to the latest update; each new one cancels it and puts its own in its place.
    /// </summary>
    CancellationTokenSource? cts;

    public event Action? onCardAdd, onCardRemove;

    public override Button? EscapeButton => closeButton;

    protected override float Width => 1000;
    protected override Edges Inset => new(3, 3, 3, 40);

    /// <summary>The popup shows the card only at the end of the frame.</summary>
    public void ApplyCard(ICard card, bool interactable, int level)
    {
        currentCard = card;
        this.interactable = interactable;
        currentLevel = level;
        isOwnLevel = level == userCardsController.GetCardLevel(card.Id);
        isDirty = true;
    }

    public void LateTick()
    {
        if (isDirty && currentCard != null) UpdateView(currentCard).Forget();
    }

    protected override Component Content()
    {
        titleLabel.Align = 0;
        stage.With(
            preview.Size(740, 740).Pin(0, .5f, 632, -4),
            titleLabel.Size(810, 90).Pin(0, 1, 446, -70),
            chips.Size(600, 204).Pin(0, 1, 341, -245),
            baseCardView.Pin(0, 0, 148, 172),
            closeButton);
        progress.With(levelLabel, cardProgressBarView.Grow(), nextLevel.With(Caption("card_next_level", 30), nextLevelLabel));

        // The ticket is a child of the upgrade button, so it disappears with it.
        upgradeExpContainer.With(expLabel, Icon("experience", 34, 0)).Pad(28, 0, 24, 0).On(Ticket()).Height(44).Pin(1, 1, -100, 2);
        upgradeButton.Named("card_upgrade").With(upgradeExpContainer);
        upgradeButton.Object.Add(new TutorialUILocator("card_upgrade"));
        actions.With(addButton.Grow(), removeButton.Grow(), upgradeButton.Height(140).Grow(2)).Pad(0, 16, 0, 0).Height(156);

        return Column(12, stage, Column(20, progress.Pad(4, 0, 4, 0), pages, actions).Pad(37, 0, 37, 0));
    }

    protected override void Created()
    {
        // Comes first, because the handler for the pages below is bound to this very tooltip.
        tooltip = Object.Add(new CardPopupTooltip());
        Object.Add(new CardPopupViewAnimation(baseCardView.Rect, progress.Object));
        closeButton.Object.Add(new CloseViewButton());
        addButton.Clicked += () => onCardAdd?.Invoke();
        removeButton.Clicked += () => onCardRemove?.Invoke();
        upgradeButton.onClick += OnCardPurchase;
        chips.onShowTooltip += (anchor, text) => tooltip.ShowTooltip(anchor, text);
        pages.onShowTooltip += tooltip.ShowTooltip;
    }

    protected override void Enabled()
    {
        base.Enabled();
        eventDispatcher.Subscribe<OnUserCardChanged>(OnUserCardChanged);
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnUserCardChanged>(OnUserCardChanged);
        tooltip.Close();
        // The cancelled source stays in the field; the next update cancels it once more, which
        // does nothing, and replaces it.
        cts?.Cancel();
    }

    void OnUserCardChanged(OnUserCardChanged change)
    {
        // Changes to other cards do not matter here. For this card a redraw is needed even when
        // another level than the player's is shown, since the buttons may change too.
        if (change.CardId != currentCard?.Id) return;
        if (isOwnLevel) currentLevel = userCardsController.GetCardLevel(change.CardId);
        isDirty = true;
    }

    async Task UpdateView(ICard card)
    {
        // Cleared before the first await, so that a change during the loading sets it again and
        // starts a new update.
        isDirty = false;
        cts?.Cancel();
        cts = new();
        // Kept in a local, as the field holds another source once a newer update has begun.
        var token = cts.Token;

        stage.Sprite = new StageFace(Rarity.Of(card.Rarity));
        titleLabel.Value = Helper.FormatCardTitle(localizationService, card);
        chips.ApplyCard(card);
        levelLabel.Value = Helper.FormatCardLevel(localizationService, currentLevel);
        cardProgressBarView.ApplyCard(card, currentLevel);
        // The order counts: ShowUpgrade switches the upgrade button, and ShowDeckButtons then
        // looks at all the buttons to decide whether their row is shown. The result also tells the
        // pages whether to show what the next level would add.
        bool canUpgrade = ShowUpgrade(card);
        ShowDeckButtons(card);
        await baseCardView.ApplyCard(card, currentLevel, token);
        await Task.WhenAll(pages.ApplyCard(card, currentLevel, showDiff: canUpgrade, token), preview.CreatePreview(card, token));
    }

    /// <summary>True when the player holds the copies that the next level takes, and may spend them here.</summary>
    bool ShowUpgrade(ICard card)
    {
        // A purchased price leaves nothing to buy, so the next level and the button are hidden and
        // the answer is false, whatever the player holds.
        var price = userCardsController.GetCardPrice(card, currentLevel);
        nextLevel.Object.Active = !price.IsPurchased;
        upgradeButton.Object.Active = interactable && !price.IsPurchased;
        if (price.IsPurchased || !cardService.GetCardLevelUpReward(card.Rarity, currentLevel + 1, out var rewards)) return false;

        // A level may give experience in several items, so they are added up: 10 and 5 give 15.
        // The ticket is hidden when the sum is 0 or the player has reached the highest level.
        int playerExp = rewards.Where(item => item.type == RewardTypeEnum.PlayerExp).Sum(item => item.count);
        expLabel.Value = GuiHelpers.ToNumberString(playerExp, alwaysSign: true);
        upgradeExpContainer.Object.Active = playerExp > 0 && !userController.IsMaxLevel();
        nextLevelLabel.Value = Helper.FormatCardLevel(localizationService, currentLevel + 1);

        // Player experience has its place on the ticket and is kept out of the price.
        var shownPrice = new PriceModel([.. price.GetItems().Where(item => item.type != RewardTypeEnum.PlayerExp)]);
        upgradeButton.SetPrice(shownPrice);
        // The button may have had its turn in this frame already.
        if (upgradeButton.IsEnabled) upgradeButton.LateTick();
        // Only the copies are compared: a lack of money does not make the answer false, and
        // OnCardPurchase deals with it. A price without card experience asks for 0 copies.
        return interactable && userCardsController.HasExpForNextLevel(card.Id, shownPrice.GetAnyItem(RewardTypeEnum.CardExp)?.count ?? 0);
    }

    void ShowDeckButtons(ICard card)
    {
        // A card in the deck can be removed unless it is locked, and one outside can be added;
        // without interactable neither button shows. When the upgrade button is hidden as well,
        // the whole row goes.
        bool isInDeck = deckService.GetActiveDeck().Contains(card);
        addButton.Object.Active = interactable && !isInDeck;
        removeButton.Object.Active = interactable && isInDeck && !userCardsController.IsCardLocked(card.Id);
        actions.Object.Active = actions.Object.Children.Any(button => button.Active);
    }

    void OnCardPurchase(PriceButtonWidget button, PriceModel? price)
    {
        if (userCardsController.PurchaseCardLevelUp(currentCard!.Id))
        {
            // A second tap while the upgrade popup loads could otherwise buy one more level.
            button.Button.IsInteractable = false;
            // The upgrade popup closes this view, so it must not depend on its life.
            cardUpgradePopupPresenter.LoadAndShowWindow(currentCard, cardUpgradePopupPresenter.GetDisposeToken()).Forget();
            return;
        }

        EngineConsole.Log($"Failed to purchase card {currentCard.Id}");
        var lacking = price!.GetItems().Where(item => !userInventoryController.CanSpendOneItem(item)).ToArray();
        // The money popup opens only if currency is all that is lacking, and it gets the first
        // such item. If copies are lacking too, All fails; if nothing is found lacking, the list
        // pattern fails, as it needs one item. Both end in the hint.
        if (lacking is [{ type: RewardTypeEnum.Currency } money, ..] && lacking.All(item => item.type == RewardTypeEnum.Currency))
            notEnoughMoneyPopupPresenter.LoadAndShowWindow(money.currencyItem, Object.Life).Forget();
        else
            hintPresenter.Say("not_enough", HintTypeEnum.Neutral);
    }
}
