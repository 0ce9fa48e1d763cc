using System.Numerics;
using Engine;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Services.Audio;
using Halden.Ui;
using Halden.Ui.Main;

namespace Halden.Cards.Inventory;

public sealed partial class CardListViewItem : IDraggable, IDropTarget
{
    const float returnTime = .2f;

    /// <summary>Carried this near to the upper edge of the window, a card brings the deck back into view.</summary>
    const float scrollEdge = 300;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly Screen screen = null!;
    DragState? drag;

    void IDraggable.BeginDrag(Pointer pointer)
    {
        if (drag is { Return: null }) return;
        // A finger has no wheel: it scrolls the collection unless the card was selected first.
        bool allowDnD = Card != null && (!pointer.IsTouch || IsSelected || isActiveDeckCard);
        if (!allowDnD)
        {
            pointer.PassOn<IDraggable>(this, static (above, pointer) => above.BeginDrag(pointer));
            return;
        }

        drag?.Return?.Complete();
        drag = new(pointer, Card!, IsSelected, container.Rect.AnchoredPosition);
        mainPresenter.LockScroll(this, true);
        cardButton.IsInteractable = false;
        SetSelect(false);
        Lift(catchesTaps: false);
        audioController.PlaySound(AudioConstant.cardPick);
        Follow(drag).Forget();
    }

    void IDraggable.Drag(Pointer pointer)
    {
        if (drag == null) pointer.PassOn<IDraggable>(this, static (above, pointer) => above.Drag(pointer));
    }

    void IDraggable.EndDrag(Pointer pointer)
    {
        if (drag == null) pointer.PassOn<IDraggable>(this, static (above, pointer) => above.EndDrag(pointer));
        if (drag?.Pointer != pointer) return;
        if (drag.HasChangedDeck) EndDrag(forceUnlockScroll: true);
        else drag.Return = container.Rect.MoveTo(drag.Home, returnTime).Then(() => EndDrag(forceUnlockScroll: true));
    }

    /// <summary>Two slots swap their cards. Between a slot and the collection, the collection's card takes the slot.</summary>
    void IDropTarget.Drop(Pointer pointer)
    {
        if (pointer.Dragged?.Get<CardListViewItem>() is not { drag: { } carried } dragged || dragged == this) return;
        var deck = deckService.GetActiveDeck();
        int from = Array.IndexOf(deck.Cards, carried.Card.Id), to = isActiveDeckCard ? Object.Index : -1;
        if (from < 0 && to < 0) return;

        if (from >= 0 && to >= 0) (deck.Cards[from], deck.Cards[to]) = (deck.Cards[to], deck.Cards[from]);
        else if (from >= 0) deck.AddCard(Card!, from);
        else deck.AddCard(carried.Card, Card == null ? -1 : to);
        carried.HasChangedDeck = true;
        audioController.PlaySound(AudioConstant.cardPut);
        deckService.UpdateDeck(deck);
    }

    /// <summary>Puts the card back at once.</summary>
    public void EndDrag(bool forceUnlockScroll)
    {
        if (drag != null || forceUnlockScroll) mainPresenter.LockScroll(this, false);
        if (drag is not { } ended) return;
        drag = null;
        ended.Return?.Kill();
        cardButton.IsInteractable = true;
        container.Rect.AnchoredPosition = ended.Home;
        SetSelect(ended.WasSelected && !ended.HasChangedDeck && IsEnabled);
    }

    protected override void Disabled() => EndDrag(forceUnlockScroll: false);

    /// <summary>In each frame, for the page may scroll below a pointer that rests.</summary>
    async Task Follow(DragState carried)
    {
        Tween? scroll = null;
        while (drag == carried && carried.Return == null)
        {
            var pointer = carried.Pointer;
            container.Rect.Position = screen.ToWorld(pointer.Position);
            bool isAtTop = (screen.Pixels.Y - pointer.Position.Y) / screen.Scale < scrollEdge;
            if (isAtTop && scroll is not { IsRunning: true } && Object.GetAbove<BaseView>() is { } page)
                scroll = mainPresenter.DoVerticalScroll(page.Rect, spacingTop: 0, spacingBot: -page.Rect.Size.Y);
            await Wait.NextFrame(Object.Life);
        }
    }

    /// <param name="Home">Where the card lies while nobody drags it.</param>
    sealed record DragState(Pointer Pointer, ICard Card, bool WasSelected, Vector2 Home)
    {
        public bool HasChangedDeck { get; set; }

        /// <summary>The way back of a card that was let go elsewhere.</summary>
        public Tween? Return { get; set; }
    }
}
