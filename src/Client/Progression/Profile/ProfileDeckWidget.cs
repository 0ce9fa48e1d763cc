/*
 * Shows a titled deck with its average mana, a copy button and an optional row of survival
 * figures. ProfileView creates one for duels and one for survival and fills them through Bind,
 * which must come after Created because it uses the grayscaler made there. A click on a card opens
 * its popup, and a click on the button hands the deck to the copy window, or explains why it can't
 * be copied.
 */
using Engine;
using Halden.Cards.CardPopup;
using Halden.Cards.CopyDeck;
using Halden.Cards.Decks;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Ui;
using Halden.Ui.Components;
using Halden.Ui.Hint;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.Profile;

/// <summary>One deck of a profile, perhaps with the figures of survival. Another player's can be copied.</summary>
public sealed class ProfileDeckWidget : Widget
{
    [ZInject] readonly CardPopupPresenter cardPopupPresenter = null!;
    [ZInject] readonly CopyDeckPresenter copyDeckPresenter = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    readonly DeckAverageManaLabel deckAverageManaLabel = new(34);
    readonly ProfileDeckView profileDeckView;
    readonly Text titleLabel, maxSurvivalLevel = Label("", 34), survivalStars = Label("", 34);
    readonly Stack statistics = Row(16);
    readonly KitButton copyDeckButton = new(Tone.Blue, Icon("copy", 36), Label(Tone.Blue, "profile_copy_deck", 32));
    Grayscaler copyDeckButtonGrayscaler = null!;
    /// <summary>
    /// Set by Bind for a deck that has cards; the copy window gets this same deck.
    /// </summary>
    DeckModel? overrideDeck;
    bool lockCopy;

    public ProfileDeckWidget(string title)
    {
        titleLabel = Label(title, 36);
        // Built in the constructor because a field initializer can't refer to another instance
        // field, and both widgets must share the one label.
        profileDeckView = new(deckAverageManaLabel);
    }

    /// <param name="data">Only for the deck of survival.</param>
    public void Bind(CardId[] deck, UserStat? data, bool isSelf)
    {
        // Created hides the figures, so a deck bound without data, like that of the duels, shows
        // none.
        if (data != null)
        {
            maxSurvivalLevel.Value = GuiHelpers.ToNumberString(data.pveCompletedMaps);
            survivalStars.Value = GuiHelpers.ToNumberString(data.pvpStarsTotal);
            statistics.Object.Active = true;
        }
        // Empty places don't count. One card that is locked for the viewing player is enough to
        // forbid copying.
        lockCopy |= deck.Any(card => !CardId.IsNullOrEmpty(card) && userCardsController.IsCardLocked(card));
        // Gray is a matter of looks: the button still takes clicks, so that OnClickCopyDeck can
        // say what is missing.
        copyDeckButtonGrayscaler.SetGrayscaleMode(lockCopy, true);
        // A profile without a deck hides the whole widget, and the deck view is not touched.
        if (deck.Length == 0)
        {
            Object.Active = false;
            return;
        }
        overrideDeck = new(deck);
        profileDeckView.ApplyDeck(overrideDeck);
        // Copying one's own deck would be pointless, so the button is shown for other players.
        copyDeckButton.Object.Active = !isSelf;
    }

    public void OnClickCopyDeck()
    {
        if (lockCopy)
        {
            hintPresenter.Say("hint_not_all_cards_open", HintTypeEnum.Bad);
            return;
        }
        copyDeckPresenter.Bind(overrideDeck!);
        copyDeckPresenter.LoadAndShowWindow(Object.Life).Forget();
    }

    /// <summary>
    /// LevelOf finds the card because the click comes from a place that was filled from this deck.
    /// The popup thus shows the owner's level, not the viewer's.
    /// </summary>
    public void OnCardClick(ICard card) =>
        cardPopupPresenter.LoadAndShowWindow(card, interactable: false, profileDeckView.LevelOf(card), Object.Life).Forget();

    protected override Component Build()
    {
        statistics.With(Figure("survival", "profile_regions", maxSurvivalLevel), Figure("level_star", "profile_stars", survivalStars));
        var end = Row(24, deckAverageManaLabel, copyDeckButton.Height(72));
        return Column(18, Header(titleLabel, end).Height(76), profileDeckView, statistics);
    }

    protected override void Created()
    {
        // Runs before Bind, which turns the row on when it has figures.
        statistics.Object.Active = false;
        copyDeckButtonGrayscaler = copyDeckButton.Object.Add(new Grayscaler());
        copyDeckButton.Clicked += OnClickCopyDeck;
        profileDeckView.onCardClick += OnCardClick;
    }

    static Stack Figure(string icon, string name, Text value) =>
        Row(12, Icon(icon, 44), Small(name, Colors.Sentence, 30), Space(), value).Pad(18, 0, 22, 0).On(RowPlate()).Height(72).Grow();
}
