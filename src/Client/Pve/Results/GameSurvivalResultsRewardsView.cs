/*
 * Lays out one face for each card copy and holds the caller until the player confirms.
 * ApplyRewards sorts the items by type and passes the cards to ApplyCards, which builds the rows,
 * deals them with an animation and then waits on utcs; the confirm button completes it. Each
 * ApplyCards call replaces utcs and the faces, so calls must follow one another and not overlap.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Services.Audio;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Pools;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Results;

/// <summary>The cards that the camps have given, one face for each copy.</summary>
[Template("survival_rewards")]
public sealed class GameSurvivalResultsRewardsView : BaseView
{
    const float gap = 24, cardDelay = .03f, cardTime = .25f;
    static readonly Vector2 room = new(960, 1100);

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly BaseCardViewFactory cardViewFactory = null!;
    [ZInject] readonly CardService cardService = null!;

    readonly Stack cardsTransform = Column(gap);
    readonly KitButton confirmButton = new(Tone.Yellow, "general_btn_take", 68) { Glows = true, Cut = 32 };

    TaskCompletionSource? utcs;

    public override Button? EnterButton => confirmButton;
    public override Button? EscapeButton => confirmButton;

    public async Task ApplyRewards(ItemData[] rewards, CancellationToken token)
    {
        token = this.GetTokenWithDestroy(token);
        foreach (var group in rewards.GroupBy(item => item.type))
            if (group.Key == RewardTypeEnum.CardExp) await ApplyCards([.. group], token);
            else EngineConsole.LogError($"Failed to show rewards: Unknown reward type '{group.Key}'");
    }

    /// <summary>Ends when the player confirms.</summary>
    public async Task ApplyCards(ItemData[] rewards, CancellationToken token)
    {
        utcs = new();
        confirmButton.Renew();
        cardsTransform.Object.DestroyChildren();
        ICard[] cards = [.. rewards.SelectMany(Copies)];
        // At least three in a row, then close to a square: 5 cards give rows of 3 and 2, 10 cards
        // give 4, 4 and 2.
        int columns = Math.Max(3, (int)MathF.Ceiling(MathF.Sqrt(cards.Length)));
        var dealing = new Sequence(cardsTransform.Object);
        float start = 0;
        foreach (var line in cards.Chunk(columns))
        {
            var row = Row(gap);
            cardsTransform.With(row);
            foreach (var card in line)
            {
                var view = cardViewFactory.Create(row.Object).HideLevel(true).HideBackground(true);
                await view.ApplyCard(card, token);
                view.Rect.Scale = Vector2.Zero;
                // Each face starts .03 seconds after the one before but takes .25, so several grow
                // at once; the fifth starts at .12.
                dealing.Insert(start, view.Rect.ScaleTo(1, cardTime).Ease(Ease.OutBack));
                start += cardDelay;
            }
        }
        // Measured after the last row is in. The tighter side decides: a wish of 1200 by 800 gives
        // .8 and 1.375, so all is drawn at .8, and small sets grow to 1.3 at most.
        var fit = room / new Vector2(cardsTransform.Rect.Wish(0), cardsTransform.Rect.Wish(1));
        cardsTransform.Rect.Scale = new(Math.Min(1.3f, Math.Min(fit.X, fit.Y)));
        audioController.PlaySound(AudioConstant.cardRare);
        await utcs.Task.WaitAsync(token);
    }

    protected override Component Build()
    {
        var stage = Layers(
            Shine(900, strength: .4f).Pin(.5f, .52f),
            Title("survival_pause_cards", 72).Pin(.5f, 1, 0, -250),
            cardsTransform.Pin(.5f, .52f),
            confirmButton.Size(700, 172).Pin(.5f, 0, 0, 184));
        return Layers(Dusk(Hue.Survival), stage.OnStage());
    }

    /// <summary>
    /// A second tap finds the task complete, and TrySetResult then does nothing where SetResult
    /// would throw.
    /// </summary>
    protected override void Created() => confirmButton.Clicked += () => utcs?.TrySetResult();

    IEnumerable<ICard> Copies(ItemData item)
    {
        // A count of 3 gives three faces. An unknown card is logged and gives none, and the others
        // are still shown.
        if (cardService.GetCardSync(new CardId(item.item ?? "")) is { } card) return Enumerable.Repeat(card, item.count);
        EngineConsole.LogError($"Can't show a reward: Card '{item.item}' not found");
        return [];
    }
}
