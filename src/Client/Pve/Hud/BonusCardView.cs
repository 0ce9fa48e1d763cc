/*
 * Shows the bonus card of the player, lets it be selected by a click, and wiggles it while it lies
 * there unselected. UpdateCard reads the card from the deck controller when the widget is enabled,
 * when a game starts and when the deck changes. A click only tells the controller; the selected
 * look follows from OnSelectedSlotChanged. Both paths end in RestartWiggle, which decides anew
 * whether the card moves.
 */
using System.Numerics;
using Engine;
using Halden.Data.Cards;
using Halden.Match;
using Halden.Match.Hand;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Hud;

/// <summary>The place of the card that a fallen camp has given. It wiggles until the player takes it.</summary>
public sealed class BonusCardView : Widget
{
    const float width = 160;
    const float animDelay = 2, animRotation = 4, animScale = 1.1f, animOffsetTime = .2f, animIdleTime = .5f;
    static readonly Vector2 animOffset = new(0, 14);

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameDeckController deckController = null!;
    [ZInject] readonly GameService gameService = null!;

    readonly GameCardView gameCardView = new(width, isBonusCard: true);
    readonly Stack animRect = Layers();
    readonly Text caption = Outlined("survival_bonus_card_free", 30, Colors.Growth);

    /// <summary>
    /// The current wiggle, or a killed one; null before the first.
    /// </summary>
    Tween? tween;

    protected override Component Build() =>
        Layers(caption.Pin(.5f, 0, 0, -22), animRect.With(gameCardView.Fill()).Fill()).Size(width, 1.2f * width);

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnGameStarted>(UpdateCard);
        eventDispatcher.Subscribe<OnPlayerDeckChanged>(UpdateCard);
        eventDispatcher.Subscribe<OnSelectedSlotChanged>(OnSelectedSlotChanged);
        gameCardView.onClickCard += OnClickCard;
        // Catches up with a card that came while nothing was subscribed.
        UpdateCard();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnGameStarted>(UpdateCard);
        eventDispatcher.Unsubscribe<OnPlayerDeckChanged>(UpdateCard);
        eventDispatcher.Unsubscribe<OnSelectedSlotChanged>(OnSelectedSlotChanged);
        gameCardView.onClickCard -= OnClickCard;
    }

    void UpdateCard()
    {
        // Outside of a valid game there is no player to ask for, so the place is shown empty.
        var card = gameService.IsValidGame ? deckController.GetBonusCard(gameService.PlayerId) : null;
        gameCardView.ApplyCard(card, -1);
        // The card is free. Told that there is just enough mana, its view never shows it as too dear.
        if (card != null) gameCardView.UpdateMana(card.RequiredMana);
        caption.Object.Active = card != null;
        RestartWiggle();
    }

    void OnSelectedSlotChanged()
    {
        gameCardView.SetSelected(deckController.IsBonusCardSelected(gameService.PlayerId));
        RestartWiggle();
    }

    void OnClickCard(ICard? card, int slot) => deckController.SelectBonusSlot(gameService.PlayerId, true);

    void RestartWiggle()
    {
        var rect = animRect.Rect;
        // The old wiggle may be stopped halfway, so position, turn and scale are put back by hand;
        // otherwise the next one would start from a crooked pose.
        tween?.Kill();
        rect.AnchoredPosition = Vector2.Zero;
        rect.Rotation = 0;
        rect.Scale = Vector2.One;
        // An empty place and a selected card stay at rest.
        if (gameCardView.IsSelected || gameCardView.CurrentCard == null) return;
        // One round takes .7 seconds: .2 to rise by 14 and grow to 1.1, then three turns of about
        // .17 to 4, -4 and 0 degrees. Yoyo plays it back again, which brings the card down.
        tween = new Sequence(Object)
            .Append(rect.MoveTo(animOffset, animOffsetTime))
            .Join(rect.ScaleTo(animScale, animOffsetTime))
            .Append(rect.TurnTo(animRotation, animIdleTime / 3))
            .Append(rect.TurnTo(-animRotation, animIdleTime / 3))
            .Append(rect.TurnTo(0, animIdleTime / 3))
            .Repeat(Rounds.Yoyo)
            .Delay(animDelay);
    }
}
