using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Data.Inventory;
using Halden.Ui;
using Halden.Ui.Hint;

namespace Halden.Cards.CopyDeck;

/// <summary>Copies another player's deck over one of the player's own.</summary>
public sealed class CopyDeckPresenter : BasePresenter<CopyDeckView>, IDefaultBindGlobal
{
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    DeckModel copyDeckModel = new(0);

    public override UILayerEnum Layer => UILayerEnum.Popups;
    protected override string Key => settings.copyDeck;

    /// <summary>The empty deck of somebody who has never played would only wipe an own one: nobody offers to copy it.</summary>
    public static bool CanCopy(DeckModel deck) => !deck.Cards.All(CardId.IsNullOrEmpty);

    /// <summary>Sets the deck to copy. To be called before the window opens.</summary>
    public void Bind(DeckModel deck) => copyDeckModel = deck;

    protected override void OnShow()
    {
        view!.CanReplace = CanCopy(copyDeckModel);
        view.onReplaceDeck += OnReplaceDeck;
    }

    protected override void OnHide() => view!.onReplaceDeck -= OnReplaceDeck;

    void OnReplaceDeck(string deckId)
    {
        if (copyDeckModel.Cards.Any(card => !CardId.IsNullOrEmpty(card) && userCardsController.IsCardLocked(card)))
        {
            hintPresenter.Say("hint_not_all_cards_open", HintTypeEnum.Bad);
            return;
        }
        var deck = new DeckModel(deckId, settings.deckSize);
        Array.Copy(copyDeckModel.Cards, deck.Cards, Math.Min(copyDeckModel.Cards.Length, deck.Cards.Length));
        deckService.UpdateDeck(deck);
        CloseWindow();
    }
}
