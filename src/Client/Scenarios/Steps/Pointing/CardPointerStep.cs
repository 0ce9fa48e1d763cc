/*
 * Points a bobbing hand at one card and waits for the next entity to be created. Run picks the
 * card by id or slot, lifts the hand of cards in the draw order, and in strict mode installs an
 * input validator that lets only this card through. OnEnd removes what was added and, while the
 * game is valid, sends the script's callback key to the server.
 */
using Engine;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Match;
using Halden.Match.Hand;
using Halden.Net;
using Halden.Scenarios.Hand;
using Halden.Scenarios.Missions;
using Halden.Scenarios.Overlay;
using Halden.Ui;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Pointing;

/// <summary>A hand bobs over a card until something is created. The server hears of the step's end.</summary>
[method: DataName("WaitCardPointer")]
public sealed class CardPointerStep(CardPointerStepData data) : BaseScenarioStep
{
    /// <summary>
    /// How far the hand travels above the card's upper edge, in the units of the card's view.
    /// </summary>
    const float bobbing = 50;

    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly GuiController guiController = null!;

    DrawOrder? lift;
    PointingHand? hand;

    bool IsStrict => data.mode == CardPointerStepData.RestrictionModeEnum.Strict;

    protected override async Task<Result> Run(CancellationToken token)
    {
        var cards = guiController.GetRoot().Object.GetBelow<GameCardsViewController>().First();
        var view = CardId.IsNullOrEmpty(data.cardId) ? cards.GetCardViewBySlotIndex(data.slotIndex) : cards.GetCardViewByCardId(data.cardId);
        // The card is fixed here, so in strict mode a slot that gets another card later does not
        // change which one is allowed.
        var wanted = view?.CurrentCard ?? throw new ArgumentException($"The hand has no card '{data.cardId}' (slot {data.slotIndex})");
        // Raises the whole row of cards, not just the one pointed at.
        lift = cards.Object.Add(new DrawOrder(TutorialView.HandOrder));
        // Input without a card is refused too, since a null id does not match.
        if (IsStrict) gameController.SetInputValidator((_, card, _) => card?.Id == wanted.Id);

        hand = Assetry.InstantiateSync<PointingHand>(settings.tutorialHand, guiController.GetRoot(UILayerEnum.Foreground)!.Object);
        hand.Object.Add(new DrawOrder(DrawOrder.Foreground));
        hand.PointsDown = true;
        // The position is computed anew each frame, so the hand follows a card that moves. For a
        // view 200 high the offset is 100 when PingPong gives 0, and 150 when it gives 1.
        EachFrame(time => hand.Rect.Position = view.Rect.ToWorld(new(0, view.Rect.Size.Y / 2 + bobbing * Ease.PingPong(time))), token);

        // There is no filter: an entity of another type or from another card ends the step too.
        await eventDispatcher.WaitTrigger<OnEntityCreated>(token);
        return Result.Success;
    }

    protected override void OnEnd()
    {
        if (IsStrict) gameController.SetInputValidator(null);
        // Run can throw before these two exist, for instance when the card is missing, hence the
        // null checks.
        lift?.Remove();
        hand?.Object.Destroy();
        // The step's result plays no part here: the key is also sent if the step ended without a
        // created entity.
        if (gameService.IsValidGame) commandServer.SendCommandAndForget(new MissionCallbackCommand { key = data.awaitCbKey });
    }
}

public sealed class CardPointerStepData : IData
{
    public enum RestrictionModeEnum
    {
        [DataName("AllFree")] Free,
        /// <summary>No other card can be played.</summary>
        [DataName("AllStrict")] Strict,
    }

    /// <summary>Empty for the card in the slot.</summary>
    [DataName("card_name")] public CardId cardId;
    /// <summary>
    /// Used only when the card's id is empty.
    /// </summary>
    [DataName("hand_pos")] public int slotIndex;
    [DataName("card_pointer_mode")] public RestrictionModeEnum mode;
    [DataName("await_cb_key")] public long awaitCbKey;
}
