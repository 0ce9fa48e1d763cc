/*
 * Draws one card in either of two shapes, chosen by width: a large item with its progress bar
 * below, or a small deck slot that also accepts drops when empty. SetSelect is the centre of its
 * state: it unfolds the action panel and lifts the item above its neighbours through a DrawOrder,
 * which Lower takes away again. The dragging half of the class shares that DrawOrder, the
 * container and the drag field, so selection and dragging have to agree on when the item may sink
 * back. Clicks in the panel leave through OnInfo, OnTake and OnRemove.
 */
using Engine;
using Halden.Data.Cards;
using Halden.Ui;
using Halden.Ui.Home;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Inventory;

/// <summary>A card of the collection or a slot of the deck that is being edited. It can be selected, and dragged onto another one.</summary>
[Template("card_inventory")]
public sealed partial class CardListViewItem : HomeCardView
{
    public const float GridWidth = 222, SlotWidth = 108;

    /// <summary>How far its marks and its shadow reach beyond it.</summary>
    public const float Reach = 40;

    const int activeSortingOrder = 14;
    const float barHeight = 34, barGap = 16;

    readonly float width;
    readonly CardProgressBarView progressBarView;
    readonly Component isNewContainer;
    /// <summary>
    /// Dragging moves this container alone; the item itself keeps its place in the layout.
    /// </summary>
    readonly Stack container = Layers();
    CardActionsPanel? selection;
    /// <summary>
    /// Null while the item lies level with its neighbours.
    /// </summary>
    DrawOrder? canvas;
    bool isActiveDeckCard, hasAddButton, hasRemoveButton;

    public CardListViewItem() : this(GridWidth) { }

    public CardListViewItem(float width) : base(width)
    {
        // Has to come first, for IsSlot reads this field in the lines below.
        this.width = width;
        progressBarView = IsSlot ? new(24, hasBar: false) : new(barHeight);
        isNewContainer = IsSlot ? Mark("!", 10, -6, cornerX: 0) : Mark("card_new", 38, -4, cornerX: 0);
    }

    public event Action<CardListViewItem>? OnInfo, OnTake, OnRemove;

    public bool IsSelected { get; private set; }

    /// <summary>
    /// The exact comparison holds because slots are made with the constant itself.
    /// </summary>
    bool IsSlot => width == SlotWidth;

    /// <summary>Most items are never selected, so the panel is made when it is first needed.</summary>
    CardActionsPanel Selection => selection ??= MakeSelection();

    public void ApplyCard(ICard card, bool isActiveDeckCard)
    {
        ApplyCard(card);
        this.isActiveDeckCard = isActiveDeckCard;
    }

    public override void ApplyCard(ICard card, int level)
    {
        base.ApplyCard(card, level);
        isNewContainer.Object.Active = userCardsController.IsCardNew(card.Id);
        progressBarView.ApplyCard(card);
    }

    public void ClearCard(bool isActiveDeckCard)
    {
        // The form without arguments sets the flag to true, so the caller's value must be written
        // after it.
        ClearCard();
        this.isActiveDeckCard = isActiveDeckCard;
    }

    public override void ClearCard()
    {
        isActiveDeckCard = true;
        base.ClearCard();
        SetSelect(false);
        isNewContainer.Object.Active = false;
        progressBarView.ClearCard();
    }

    public void SetAddButton(bool active)
    {
        // Kept in a field because the panel may not exist yet; MakeSelection applies it then.
        // Going through the selection field avoids building a panel just to set a button.
        hasAddButton = active;
        selection?.addButton.Object.Active = active;
    }

    public void SetRemoveButton(bool active)
    {
        hasRemoveButton = active;
        selection?.removeButton.Object.Active = active;
    }

    /// <summary>A selected item lies over its neighbours, and is no longer new.</summary>
    /// <param name="allowDestroyCanvas">A deselected item stays over them, deaf to taps, until this holds.</param>
    public void SetSelect(bool selected, Func<bool>? allowDestroyCanvas = null)
    {
        // An empty item cannot be selected: the request then counts as a deselection.
        IsSelected = selected && Card != null;
        progressBarView.Object.Active = !IsSelected;
        cardContainer.Halo = IsSelected ? Rarity.Of(Card!.Rarity).Top : null;
        if (!IsSelected)
        {
            selection?.Object.Active = false;
            if (canvas != null) Lower(allowDestroyCanvas).Forget();
            return;
        }

        Lift(catchesTaps: true);
        userCardsController.MarkCardAsNotNew(Card!.Id);
        isNewContainer.Object.Active = false;
        Selection.Object.Active = true;
        Selection.ApplyCard(Card);
        KeepOnStage(Selection.Rect);
    }

    /// <summary>
    /// The two button targets build the panel if need be, even on an item that is not selected.
    /// </summary>
    public RectTransform GetTutorialElement(string? subId) => subId switch
    {
        "hover" => cardButton.Rect,
        "button1" => Selection.infoButton.Rect,
        "button2" => Selection.addButton.Rect,
        _ => throw new ArgumentOutOfRangeException(nameof(subId), subId, "Unknown sub id"),
    };

    public override void ResetSubscriptions()
    {
        base.ResetSubscriptions();
        OnRemove = null;
        OnTake = null;
        OnInfo = null;
    }

    protected override Component Build()
    {
        Object.Add(new Culled(Reach));
        container.With(cardButton.With(isNewContainer).Pin(.5f, .5f)).Size(width, 1.2f * width);
        if (IsSlot)
        {
            cardButton.With(progressBarView.Width(width).Pin(.5f, 0, 0, 16));
            // Half of each gap belongs to the slot: a card that is let go between two slots lands in one.
            var dropArea = new Image().Fill(-8);
            return Layers(dropArea, container.Pin(.5f, .5f)).On(new CardPlace(Colors.Quiet)).Size(width, 1.2f * width);
        }

        emptyPlace.Object.Active = false;
        float height = 1.2f * width + barGap + barHeight;
        // The offset of -.6 * width is half the card's height, which puts the card's upper edge at
        // that of the item. At width 222 the card is 266.4 high and the item 316.4, with gap and
        // bar.
        return Layers(progressBarView.Width(width).Pin(.5f, 0, 0, barHeight / 2), container.Pin(.5f, 1, 0, -.6f * width)).Size(width, height);
    }

    CardActionsPanel MakeSelection()
    {
        // A large card lies on the panel; a slot is too small for that, so its panel hangs below it.
        const float rim = 20;
        float cardHeight = 1.2f * width;
        // For a large card of width 222 the room on top is 20 + 266.4 + 16 = 302.4, so the panel's
        // content starts below the card.
        var panel = new CardActionsPanel(IsSlot ? rim : rim + cardHeight + barGap);
        panel.Pin(.5f, 1, 0, IsSlot ? -cardHeight - barGap : rim).Rect.Pivot = new(.5f, 1);
        panel.infoButton.Clicked += () => OnInfo?.Invoke(this);
        panel.infoButtonNoPrice.Clicked += () => OnInfo?.Invoke(this);
        panel.addButton.Clicked += () => OnTake?.Invoke(this);
        panel.removeButton.Clicked += () => OnRemove?.Invoke(this);
        panel.addButton.Object.Active = hasAddButton;
        panel.removeButton.Object.Active = hasRemoveButton;
        panel.Object.Active = false;
        Object.Add(panel.Object);
        // First among the children, so that the card is drawn over the panel.
        panel.Object.Index = 0;
        return panel;
    }

    void KeepOnStage(RectTransform panel)
    {
        if (Object.GetAbove<BaseView>() is not { } page) return;
        // The position read next would be stale if a layout were still pending.
        Rect.LayoutNow();
        float middle = page.Rect.ToLocal(Rect.Position).X, limit = (Screen.Stage.X - CardActionsPanel.Width) / 2 - 16;
        // X is set outright, not added to, so repeated calls do not drift. On a stage 1080 wide
        // the limit is 393; an item at 450 gets its panel shifted by -57.
        panel.AnchoredPosition = panel.AnchoredPosition with { X = Math.Clamp(middle, -limit, limit) - middle };
    }

    void Lift(bool catchesTaps)
    {
        canvas ??= Object.Add(new DrawOrder(activeSortingOrder));
        canvas.CatchesTaps = catchesTaps;
    }

    async Task Lower(Func<bool>? isAllowed)
    {
        // Taps pass at once, even if the wait below keeps the item on top for a while.
        canvas!.CatchesTaps = false;
        if (isAllowed != null) await Wait.Until(isAllowed, Object.Life);
        // The item may have been selected again during the wait. A drag counts too: BeginDrag sets
        // the drag field before it deselects, and so keeps the DrawOrder for the carried card.
        if (IsSelected || drag != null) return;
        // Several calls may have waited together; the first removes it and the others find null.
        canvas?.Remove();
        canvas = null;
    }
}
