using System.Numerics;
using Engine;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Ui.Components;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Input;

/// <summary>
/// Turns what the pointers do on the battlefield, and what is dropped there from the hand, into plays of cards.
/// A selected card lies under a pointer that goes down on the field, and is played where it goes up.
/// </summary>
public sealed class PlayerInput(CombatCamera camera) : Component
{
    [ZInject] readonly BuildRequests buildRequests = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly Pointers pointers = null!;
    [ZInject] readonly World world = null!;

    Pointer? pressing;
    ICard? dndCard;

    protected override void Enabled()
    {
        pointers.Pressed += OnPressed;
        pointers.Moved += OnMoved;
        pointers.Released += OnReleased;
        eventDispatcher.Subscribe<OnTryBuildTowerFromHand>(OnTryBuildTowerFromHand);
        eventDispatcher.Subscribe<OnTryBuildTower>(OnTryBuildTower);
    }

    protected override void Disabled()
    {
        pointers.Pressed -= OnPressed;
        pointers.Moved -= OnMoved;
        pointers.Released -= OnReleased;
        eventDispatcher.Unsubscribe<OnTryBuildTowerFromHand>(OnTryBuildTowerFromHand);
        eventDispatcher.Unsubscribe<OnTryBuildTower>(OnTryBuildTower);
    }

    /// <summary>Plays the selected card.</summary>
    /// <param name="callback">Hears in any case whether it was played.</param>
    public void Build(Vector2 screenPos, Action<bool>? callback)
    {
        var player = gameDeckController.SelectedPlayerId;
        bool isBonusCard = gameDeckController.IsBonusCardSelected(player);
        var source = gameDeckController.GetBonusCardSourceEntityId(player); // TakeSelectedCard forgets the source.
        if (gameDeckController.TakeSelectedCard(player) is { } card)
        {
            int slot = gameDeckController.GetSelectedSlotIndex(player);
            var place = Helper.GetWorldFromScreen2D(world.MainCamera!, screenPos);
            eventDispatcher.Trigger(new OnTryBuildTower(card.Id, player, place, IsFree: isBonusCard, isBonusCard, success =>
            {
                if (!isBonusCard) ReplaceInHand(player, slot, card, success);
                else if (!success) gameDeckController.SetBonusCard(player, card, source);
                callback?.Invoke(success);
                gameDeckController.PrintPlayerDeck();
            }));
            return;
        }
        EngineConsole.Log("No tower");
        buildRequests.ShowRefusal("hint_game_no_selected_card");
        callback?.Invoke(false);
    }

    /// <summary>Returns whether the tower or spell came into being. The hand is not changed.</summary>
    public Task<bool> Build(CardId cardId, PlayerId playerId, Vector2 worldPos, bool isFree, bool isBonusCard) =>
        buildRequests.Build(cardId, playerId, worldPos, isFree, isBonusCard);

    void OnPressed(Pointer pointer)
    {
        bool takesCards = gameController.IsGameRunning || gameService.IsPreparingTraining;
        if (pressing != null || pointer.Hit != null || pointer.IsStray || !takesCards) return;
        pressing = pointer;
        if (camera.AllowCameraMove) return; // Where the camera can be moved, a drag moves it and no card.
        dndCard = SelectedCard;
        RaiseDrag(OnCardDnD.StateEnum.Begin);
    }

    void OnMoved(Pointer pointer)
    {
        if (pointer == pressing) RaiseDrag(OnCardDnD.StateEnum.Drag);
    }

    void OnReleased(Pointer pointer)
    {
        if (pointer != pressing) return;
        if (dndCard != null) RaiseDrag(OnCardDnD.StateEnum.End);
        else if (!pointer.IsCancelled && Vector2.Distance(pointer.Position, pointer.PressPosition) < pointers.DragThreshold) Tap(pointer);
        pressing = null;
        dndCard = null;
    }

    void Tap(Pointer pointer)
    {
        if (!gameService.IsValidGame && !gameService.IsPreparingTraining) return;
        if (gameController.DragCard != default || pointer.Hit != null || !CustomInputSystem.InScreenSpace(pointer.Position)) return;
        dndCard = SelectedCard;
        if (dndCard == null) Build(pointer.Position, null);
        RaiseDrag(OnCardDnD.StateEnum.Begin);
        RaiseDrag(OnCardDnD.StateEnum.End);
    }

    ICard? SelectedCard => gameDeckController.PeekFromHand(gameDeckController.SelectedPlayerId, available: false, offset: -1);

    void RaiseDrag(OnCardDnD.StateEnum state)
    {
        if (dndCard != null) eventDispatcher.Trigger(new OnCardDnD(dndCard, pressing!, state));
    }

    void OnTryBuildTowerFromHand(OnTryBuildTowerFromHand ev) => Build(ev.ScreenPos, ev.CallBack);

    void OnTryBuildTower(OnTryBuildTower ev) => Play(ev).Forget();

    async Task Play(OnTryBuildTower ev)
    {
        bool success = false;
        try
        {
            success = await Build(ev.CardId, ev.PlayerId, ev.WorldPos, ev.IsFree, ev.IsBonusCard);
        }
        finally
        {
            ev.CallBack?.Invoke(success);
        }
    }

    /// <summary>A card that was played goes to the end of the pile, and the next one comes to its place; else it returns.</summary>
    void ReplaceInHand(PlayerId player, int slot, ICard card, bool success)
    {
        // A lesson has dealt anew; or it is a training, where all cards stay.
        if (gameDeckController.PeekFromHand(player, available: false, slot) != null) return;
        var next = success ? gameDeckController.TakeFromDeck(player, 0) : card;
        if (success) gameDeckController.AddToDeck(player, card);
        gameDeckController.ReplaceHandCard(player, slot, next);
    }
}
