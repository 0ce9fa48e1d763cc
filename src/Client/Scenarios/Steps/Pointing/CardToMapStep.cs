/*
 * Demonstrates how to play a given card on a given map cell. Run selects and lifts the card,
 * installs Allows as the input validator if the mode restricts anything, and creates a cell marker
 * and a hand. A callback then moves both each frame, while Run waits for an entity to be created.
 * OnEnd takes back the validator, the mask, the lift and the two objects.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Match;
using Halden.Match.Hand;
using Halden.Scenarios.Hand;
using Halden.Scenarios.Overlay;
using Halden.Ui;
using Quillfen.Stratum.Events;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Pointing;

/// <summary>A hand shows the way from a card to a cell, again and again, until the card is played.</summary>
public abstract class CardToMapStep(CardId cardId, int x, int y, MapPointerStepData.StrictModeEnum mode) : BaseScenarioStep
{
    /// <summary>
    /// One key serves ShowMask and HideMask, so OnEnd removes the very mask that the frames have
    /// shown.
    /// </summary>
    const string maskKey = "card_to_map";

    [ZInject] protected readonly GameSettings settings = null!;
    [ZInject] protected readonly GuiController guiController = null!;
    [ZInject] protected readonly World world = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly Screen screen = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;

    protected readonly MapCell cell = new(x, y);
    DrawOrder? lift;
    CellSelection? effect;
    PointingHand? hand;

    /// <summary>
    /// AllStrict satisfies this property and the next, while CardStrictPosFree satisfies only this
    /// one. The mask needs both.
    /// </summary>
    bool IsCardStrict => mode is MapPointerStepData.StrictModeEnum.CardStrictPosFree or MapPointerStepData.StrictModeEnum.AllStrict;
    bool IsCellStrict => mode is MapPointerStepData.StrictModeEnum.CardFreePosStrict or MapPointerStepData.StrictModeEnum.AllStrict;
    bool HasMask => IsCardStrict && IsCellStrict;

    protected override async Task<Result> Run(CancellationToken token)
    {
        var cards = guiController.GetRoot().Object.GetBelow<GameCardsViewController>().First();
        // The card must be in the hand when the step begins; the step does not wait for it to be
        // drawn.
        var view = cards.GetCardViewByCardId(cardId) ?? throw new ArgumentException($"The hand has no card '{cardId}'");
        gameDeckController.SelectSlot(gameService.PlayerId, cards.GetCardViewSlot(view));
        lift = view.Object.Add(new DrawOrder(TutorialView.HandOrder)); // The card's arrows are lifted with it.
        if (IsCardStrict || IsCellStrict) gameController.SetInputValidator(Allows);

        var layer = guiController.GetRoot(UILayerEnum.Foreground)!.Object;
        effect = Assetry.InstantiateSync<CellSelection>(settings.cellSelectionRef, layer);
        hand = Assetry.InstantiateSync<PointingHand>(settings.tutorialHand, layer);
        tutorialPresenter.SetFadeLayer(effect.Object);
        tutorialPresenter.SetFadeLayer(hand.Object);
        var handGroup = hand.Object.Add(new Group());
        EachFrame(time =>
        {
            // Recomputed each frame, so that marker, mask and hand stay on the cell when the
            // camera moves.
            var area = CellArea.Of(world.MainCamera!, cell, cell, CellArea.HoleReach);
            if (HasMask) tutorialPresenter.ShowMask(maskKey, area.Low, area.High, null);
            effect.Show(area, time);
            // A cycle lasts 2 units of time: the hand travels during the first and rests on the
            // cell during the second. Time 0.25 gives 0.25, time 1.5 gives 1, and time 2.25 gives
            // 0.25 again. Since the value is also the opacity, the hand is invisible when it jumps
            // back to the card.
            float way = Math.Min(1, time % 2);
            hand.Rect.Position = Vector2.Lerp(view.Rect.Position, screen.ToWorld(area.Middle), way);
            handGroup.Alpha = gameController.DragCard == default ? way : 0; // The hand would hide the cell that the player aims at.
        }, token);

        // When the card is free, any created entity ends the step; when it is strict, only one
        // that stems from this card does.
        await eventDispatcher.WaitTrigger<OnEntityCreated>(created => !IsCardStrict || created.Entity.SourceId == cardId, token);
        return Result.Success;
    }

    protected override void OnEnd()
    {
        gameController.SetInputValidator(null);
        if (HasMask) tutorialPresenter.HideMask(maskKey);
        // Run may have thrown before these were made, so each can be null.
        lift?.Remove();
        hand?.Object.Destroy();
        effect?.Object.Destroy();
    }

    /// <summary>
    /// A null position passes even when the cell is strict, so input that names no cell yet is not
    /// blocked. With AllStrict and the cell (3, 4), the right card passes with null or (3, 4) but
    /// not with (3, 5), and another card is refused wherever it goes.
    /// </summary>
    bool Allows(PlayerId player, ICard? card, MapCell? position) =>
        (!IsCardStrict || card?.Id == cardId) && (!IsCellStrict || position == null || position == cell);
}
