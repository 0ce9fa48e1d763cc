using System.Numerics;
using Engine;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match.Input;
using Halden.Services.Audio;
using Quillfen.Stratum.Events;

namespace Halden.Match.Hand;

/// <summary>
/// Carries a card from the hand to the battlefield. The player drags it out of the hand, or he selects it and then presses on
/// the field, where it lies under the pointer at once.
/// </summary>
public sealed class CardDrag(GameCardView view) : Component, IDraggable, ITickable
{
    public enum StateEnum
    {
        Idle,
        OverHand,
        OverMap,
        /// <summary>The card was played, and the server has not answered yet.</summary>
        Waiting,
        /// <summary>The card moves back to its place in the hand.</summary>
        Returning,
    }

    /// <summary>A dragged card shrinks to this scale while it moves this far.</summary>
    const float cardAnimationSmallOffset = 150, cardAnimationSmallScale = .75f;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly BuildRequests buildRequests = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameDeckController deckController = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly Pointers pointers = null!;
    [ZInject] readonly World world = null!;

    Pointer? pointer;
    PlacementPreview preview = null!;
    // Where the card was taken, from the middle of its place and from its own.
    Vector2 start, grip;

    public StateEnum State { get; private set; }
    public bool IsHeld => pointer != null;

    public void BeginDrag(Pointer by)
    {
        start = view.ToPlace(by.PressPosition);
        grip = start - view.FacePosition;
        Begin(by);
    }

    public void Drag(Pointer by)
    {
        if (by != pointer) return;
        var cell = Map.WorldToCell(Helper.GetWorldFromScreen2D(world.MainCamera!, by.Position));
        State = by.Hit == null && mapController.IsValidPosition(cell) ? StateEnum.OverMap : StateEnum.OverHand;
        preview.Place(State == StateEnum.OverMap ? cell : null);
        view.ShowArrows(preview);
        var finger = view.ToPlace(by.Position);
        float way = Math.Min(1, Vector2.Distance(finger, start) / cardAnimationSmallOffset);
        view.Hold(finger - grip * (1 - way), float.Lerp(1, cardAnimationSmallScale, way), isVisible: State == StateEnum.OverHand);
    }

    public void EndDrag(Pointer by)
    {
        if (by != pointer) return;
        bool isTap = Vector2.Distance(by.Position, by.PressPosition) < pointers.DragThreshold;
        // A card that is tapped beside the map is played and refused there; one that is dragged there only comes back.
        bool isPlayed = !by.IsCancelled && (State == StateEnum.OverMap || isTap && by.Hit == null);
        LetGo();
        if (isPlayed)
        {
            State = StateEnum.Waiting;
            eventDispatcher.Trigger(new OnTryBuildTowerFromHand(by.Position, OnPlayed));
            return;
        }
        Return(view.ReturnToHand());
        if (by.Hit == null && !by.IsCancelled) buildRequests.ShowRefusal("hint_game_invalid_position");
    }

    /// <summary>When the window is resized, the field moves below a pointer that rests.</summary>
    public void Tick()
    {
        if (pointer != null) Drag(pointer);
    }

    protected override void Enabled() => eventDispatcher.Subscribe<OnCardDnD>(OnCardDnD);

    /// <summary>The match may end under a card that is being dragged.</summary>
    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnCardDnD>(OnCardDnD);
        if (pointer != null) LetGo();
    }

    void OnCardDnD(OnCardDnD drag)
    {
        if (drag.Card != view.CurrentCard) return;
        if (drag.State == Input.OnCardDnD.StateEnum.Begin)
        {
            grip = Vector2.Zero;
            start = Vector2.Zero;
            Begin(drag.EventData);
        }
        else if (drag.State == Input.OnCardDnD.StateEnum.Drag) Drag(drag.EventData);
        else EndDrag(drag.EventData);
    }

    void Begin(Pointer by)
    {
        if (pointer != null || State == StateEnum.Waiting || !view.IsInHand || view.CurrentCard is not { } card || gameController.DragCard != default) return;
        if (gameController.GetInputValidator()?.Invoke(deckController.SelectedPlayerId, card, null) == false) return;
        pointer = by;
        gameController.DragCard = card.Id;
        preview = new(card);
        Helper.FindSceneObject("attack_radii", create: true)!.Add(preview.Object);
        view.Take();
        audioController.PlaySound(AudioConstant.cardPick);
        eventDispatcher.Trigger(new OnLockCameraMove(true));
        Drag(by);
    }

    void LetGo()
    {
        pointer = null;
        gameController.DragCard = default;
        State = StateEnum.Idle;
        preview.Object.Destroy();
        view.ShowArrows(null);
        eventDispatcher.Trigger(new OnLockCameraMove(false));
    }

    void OnPlayed(bool success)
    {
        if (this.Exists()) Return(view.ComeBack(success));
    }

    void Return(Tween way)
    {
        State = StateEnum.Returning;
        way.Killed += () => State = State == StateEnum.Returning ? StateEnum.Idle : State;
    }
}
