/*
 * Plays one card reward from start to end in Reveal, which fills the panel and then awaits the
 * steps inherited from ChestPanel, with the turn and the filling bar between them. The count
 * starts from the player's copies plus those that earlier rewards have shown. One panel can serve
 * several cards in turn, since Apply resets what the last reveal changed.
 */
using System.Numerics;
using Engine;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

/// <summary>One card that comes out of a chest: it flies up, turns over and fills its bar.</summary>
public sealed class ChestCardPanel : ChestPanel
{
    const float width = 340, turnTime = .12f, fillTime = .6f;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    readonly BaseCardView cardView = new(width);
    readonly Image back = new Image { CatchesTaps = false }.Fill();
    readonly Stack turning = Layers();
    readonly Image cardUpgradeAvailable = UpgradeMark(90);
    readonly CardProgressBarView cardProgressBarView = new(56);
    readonly Text cardTitleLabel = Title("", 76), cardRarityLabel = Label("", 36), cardAmountLabel = Outlined("", 82), cardLevelLabel = Label("", 36);

    public async Task Reveal(ICard card, int amount, Vector2 from, CancellationToken token)
    {
        Begin();
        // The shown count less this amount is what came before. With 10 copies owned, 8 shown and
        // an amount of 5, the bar runs from 13 to 18; a count below the amount gives zero.
        int shownBefore = Math.Max(0, rewardsController.CountShown(RewardTypeEnum.CardExp, card.Id.Value) - amount);
        int exp = userCardsController.GetCardExp(card.Id) + shownBefore, reqExp = userCardsController.GetCardReqExp(card);
        Apply(card, amount, exp, reqExp);
        await FlyOut(from, token);
        await Turn(card.Rarity).ToFrameTask(token);
        await Explain(token);
        // DoSetExp reports just changes of the whole number, so a need that is met from the start
        // has to be marked here.
        ShowWhetherEnough(exp, reqExp);
        await cardProgressBarView.DoSetExp(exp + amount, fillTime, useSpeed: false, now => ShowWhetherEnough(now, reqExp)).ToFrameTask(token);
        await Leave(token);
    }

    protected override Component Build()
    {
        // The back lies over the face in the stack that is squeezed for the turn. The upgrade mark
        // stays outside it and keeps its shape.
        flying.With(Layers(turning.With(cardView, back).Fill(), cardUpgradeAvailable.Pin(0, 0, 0, 40)).Size(width, 1.2f * width));
        info.With(
            cardTitleLabel.Pin(.5f, .5f, 0, 730), cardRarityLabel.Pin(.5f, .5f, 0, 654), cardAmountLabel.Pin(.5f, .5f, 0, 60),
            Column(16, cardLevelLabel, cardProgressBarView).Width(620).Pin(.5f, .5f, 0, -740));
        return base.Build();
    }

    void Apply(ICard card, int amount, int exp, int reqExp)
    {
        // Not awaited, so the flight does not wait for the card view; the back covers it
        // meanwhile.
        cardView.ApplyCard(card, default);
        cardView.Halo = null;
        back.Sprite = new CardBack(Rarity.Of(card.Rarity));
        back.Object.Active = true;
        cardView.Object.Active = false;
        cardTitleLabel.Value = Helper.FormatCardTitle(localizationService, card);
        cardRarityLabel.Value = localizationService.LocalizedOrKey($"rarity_{card.Rarity}".ToLowerInvariant());
        cardRarityLabel.Color = Rarity.Of(card.Rarity).Text;
        cardAmountLabel.Value = $"x{amount}";
        cardLevelLabel.Value = Helper.FormatCardLevel(localizationService, userCardsController.GetCardLevel(card.Id));
        // Sets the number that DoSetExp later starts from, and the need that it compares with.
        cardProgressBarView.SetExp(exp, reqExp);
        cardUpgradeAvailable.Object.Active = false;
    }

    /// <summary>Its back tells the rarity, its face the card.</summary>
    Tween Turn(CardRarityEnum rarity) => new Sequence(Object)
        .Append(turning.Rect.ScaleTo(new Vector2(0, 1), turnTime).Ease(Ease.InQuad))
        .Append(() =>
        {
            // Swapped while the width is zero, so the change is not seen. The face then opens in
            // twice the time that the back took to close.
            back.Object.Active = false;
            cardView.Object.Active = true;
            cardView.Halo = Rarity.Of(rarity).Top;
            audioController.PlayCard(rarity);
        })
        .Append(turning.Rect.ScaleTo(1, 2 * turnTime).Ease(Ease.OutBack));

    /// <summary>
    /// Without the test for -1, a card at its highest level would be marked at any number of
    /// copies.
    /// </summary>
    void ShowWhetherEnough(int exp, int reqExp) => cardUpgradeAvailable.Object.Active = reqExp != -1 && exp >= reqExp;
}
