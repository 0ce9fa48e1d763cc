using System.Numerics;
using Engine;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Scenarios.Overlay;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Hand;

/// <summary>
/// A place of the hand with its card: dull until the player can pay it, lifted when it is selected. While its card is on the
/// battlefield the place is empty. The card that comes next, and a bonus card, have such a place as well.
/// </summary>
[Template("game_card")]
public sealed class GameCardView : Widget, IPressable
{
    const int dragOrder = 10000;
    const float listWidth = 108;
    const float cardAnimationTime = .1f, punchAnimationTime = .05f, punchScale = 1.1f, arrivalTime = .2f, refusedScale = .8f;
    static readonly Vector2 cardAnimationSelectorPosition = new(0, 20);
    /// <summary>Above, right, below, left.</summary>
    static readonly (int X, int Y)[] neighbours = [(0, 1), (1, 0), (0, -1), (-1, 0)];

    [ZInject] readonly GameDeckController deckController = null!;
    [ZInject] readonly Screen screen = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;
    [ZInject] readonly World world = null!;

    readonly float width;
    readonly bool isBonusCard;
    readonly BaseCardView baseCardView;
    readonly Stack container = Layers(), animationRect = Layers(), arrowsCanvas = Layers();
    readonly Image[] arrows = [Arrow(90), Arrow(0), Arrow(-90), Arrow(180)];
    CardDrag drag = null!;
    GameCardView? nextCard;
    bool isPunchAnimationPlay;

    /// <summary>Small enough for a list of all cards.</summary>
    public GameCardView() : this(listWidth) { }

    public GameCardView(float width, bool isBonusCard = false)
    {
        this.width = width;
        this.isBonusCard = isBonusCard;
        baseCardView = new(width);
    }

    /// <summary>The card was tapped.</summary>
    public event Action<ICard?, int>? onClickCard;

    public ICard? CurrentCard { get; private set; }
    /// <summary>Empty without a card.</summary>
    public CardId CardId => CurrentCard?.Id ?? default;
    /// <summary>Its place in the hand; -1 for none.</summary>
    public int SlotIndex { get; private set; } = -1;
    public bool IsSelected { get; private set; }
    /// <summary>The player can take it from here.</summary>
    public bool IsInHand => SlotIndex >= 0 || isBonusCard;
    public Stack ArrowsCanvas => arrowsCanvas;

    Vector2 Rest => IsSelected ? cardAnimationSelectorPosition : Vector2.Zero;

    public void ApplyCard(ICard? card, int slotIndex)
    {
        if (card == null)
        {
            ClearCard();
            return;
        }
        CurrentCard = card;
        SlotIndex = slotIndex;
        if (!drag.IsHeld) Hold(Rest, 1, isVisible: true); // Also while the card that was here waits for the server.
        baseCardView.ApplyCard(card, Object.Life).Forget();
        if (isBonusCard) baseCardView.ToggleMana(false); // A bonus card costs no mana.
    }

    public void ClearCard()
    {
        CurrentCard = null;
        SlotIndex = -1;
        container.Object.Active = false;
        baseCardView.ClearCard();
    }

    public void Show(bool isShown) => container.Object.Active = isShown && CurrentCard != null;

    /// <summary>The card's colours return as the player's mana nears the price. When he can pay it, the card leaps up once.</summary>
    public void UpdateMana(float mana)
    {
        if (CurrentCard == null) return;
        bool isAffordable = mana >= CurrentCard.RequiredMana;
        baseCardView.Paid = isAffordable ? null : MathF.Floor(mana / CurrentCard.RequiredMana * 100) / 100; // Finer steps would only cost drawing.
        if (isAffordable && !isPunchAnimationPlay)
            new Sequence(Object)
                .Append(baseCardView.Rect.ScaleTo(punchScale, punchAnimationTime))
                .Append(baseCardView.Rect.ScaleTo(1, punchAnimationTime))
                .Follow(Timing.Unscaled);
        isPunchAnimationPlay = isAffordable;
    }

    public void SetGrayscale(bool active) => baseCardView.Paid = active ? 1 : null;

    public void SetSelected(int selectedSlotIndex) => SetSelected(selectedSlotIndex == SlotIndex);
    public void SetSelected(bool selected)
    {
        if (selected == IsSelected) return;
        IsSelected = selected;
        baseCardView.Halo = selected ? Colors.Neutral : null;
        if (drag.State == CardDrag.StateEnum.Idle) MoveToRest();
    }

    /// <summary>Where new cards come from.</summary>
    public void SetApplyCardAnimationNextCard(GameCardView next) => nextCard = next;

    /// <summary>The card flies in from the place of the next one; during a lesson it is simply there.</summary>
    public Tween DoApplyAnimation()
    {
        ForceCompleteAnimations();
        if (nextCard != null && !tutorialPresenter.HasFade())
        {
            Face.Position = nextCard.Face.Position;
            Face.Scale = new(nextCard.width / width);
        }
        return Settle(arrivalTime);
    }

    /// <summary>Whatever moves the card ends at once.</summary>
    public void ForceCompleteAnimations()
    {
        Face.Object.KillTweens();
        Lift(null);
        Face.AnchoredPosition = Rest;
        Face.Scale = Vector2.One;
    }

    // For the drag

    public Vector2 FacePosition => Face.AnchoredPosition;

    /// <summary>From a pixel of the window to the space whose origin is the middle of the card's place.</summary>
    public Vector2 ToPlace(Vector2 pixel) => container.Rect.ToLocal(screen.ToWorld(pixel));

    /// <summary>The card leaves its place.</summary>
    public void Take()
    {
        if (isBonusCard) deckController.SelectBonusSlot(deckController.SelectedPlayerId, true);
        else deckController.SelectSlot(deckController.SelectedPlayerId, SlotIndex);
        Face.Object.KillTweens();
        Lift(new(dragOrder, catchesTaps: false));
    }

    public void Hold(Vector2 position, float scale, bool isVisible)
    {
        Face.AnchoredPosition = position;
        Face.Scale = new(scale);
        container.Object.Active = isVisible;
    }

    public Tween ReturnToHand()
    {
        Show(true);
        return Settle(cardAnimationTime);
    }

    /// <summary>The server has answered. If the card was played, the next one takes its place; else it is back in the hand.</summary>
    public Tween ComeBack(bool success)
    {
        if (SlotIndex >= 0 && deckController.PeekFromHand(deckController.SelectedPlayerId, available: false, SlotIndex) == null) ClearCard();
        container.Object.Active = CurrentCard != null;
        if (success) return DoApplyAnimation();
        ForceCompleteAnimations();
        Face.Scale = new(refusedScale);
        return Settle(arrivalTime);
    }

    /// <summary>Shows an arrow at each neighbour of the aimed cell while the card may be played there.</summary>
    public void ShowArrows(PlacementPreview? preview)
    {
        bool isShown = preview is { Cell: not null, IsValid: true };
        arrowsCanvas.Object.Active = isShown;
        if (!isShown) return;
        for (int i = 0; i < arrows.Length; i++)
        {
            var (x, y) = neighbours[i];
            var cell = new MapCell(preview!.Cell!.Value.X + x, preview.Cell.Value.Y + y);
            arrows[i].Rect.AnchoredPosition = ToPlace(world.MainCamera!.ToPixels(Map.CellToWorld(cell, 0)));
        }
    }

    /// <summary>Selects the card at once, not when the pointer is released, since a drag begins with the same press.</summary>
    void IPressable.Press(Pointer pointer) => onClickCard?.Invoke(CurrentCard, SlotIndex);
    void IPressable.Release(Pointer pointer) { }

    protected override Component Build()
    {
        container.Object.Active = false;
        arrowsCanvas.Object.Active = false;
        drag = Object.Add(new CardDrag(this));
        return Layers(container.With(animationRect.With(baseCardView.Fill()).Fill()).Fill(), arrowsCanvas.With(arrows).Fill()).Size(width, 1.2f * width);
    }

    RectTransform Face => animationRect.Rect;

    Tween Settle(float seconds)
    {
        var settling = new Sequence(Face.Object).Append(Face.MoveTo(Rest, seconds)).Join(Face.ScaleTo(1, seconds)).Follow(Timing.Unscaled);
        settling.Completed += () =>
        {
            Lift(null);
            if (Face.AnchoredPosition != Rest) MoveToRest(); // Another card was selected meanwhile.
        };
        return settling;
    }

    void MoveToRest() => Face.MoveTo(Rest, cardAnimationTime).Ease(Ease.Linear).Follow(Timing.Unscaled);

    /// <summary>Draws the card above all others while it moves.</summary>
    void Lift(DrawOrder? order)
    {
        container.Object.Get<DrawOrder>()?.Remove();
        if (order != null) container.Object.Add(order);
    }

    static Image Arrow(float degrees)
    {
        var arrow = Icon("forward", 34).Pin(.5f, .5f);
        arrow.Rect.Rotation = degrees;
        return arrow;
    }
}
