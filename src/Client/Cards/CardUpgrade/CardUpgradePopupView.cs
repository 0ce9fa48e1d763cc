/*
 * Replays an upgrade that the player's card has already had. ApplyCard fills the card, the labels
 * and the bar with the state one level earlier, and the rows with the values that grew.
 * PlayAnimations then strings the motions into one sequence, with Drain and ShowNewLevel as steps
 * in it. ApplyCard has to set the rows before OnShow, because the sequence takes in just those
 * that are active while it is built. OnTap completes a running sequence and otherwise raises
 * onClose, leaving the closing to its listener.
 */
using Engine;
using Halden.App;
using Halden.Cards.Properties;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.CardUpgrade;

/// <summary>The card slides in, its copies drain away, and the new level appears with the values that grew. A tap skips, the next one closes.</summary>
[Template("card_upgrade_popup")]
public sealed class CardUpgradePopupView : BaseView
{
    const float delay = .2f, cardMoveTime = .5f, showTime = .1f, propertyShowTime = .1f, progressBarTime = .5f;
    const float cardPunch = 1.05f, cardPunchDuration = .15f, cardY = 290;
    /// <summary>
    /// The most grown values that are shown, main and sub-properties counted together. Both row
    /// arrays have this length, so a slot below it fits either.
    /// </summary>
    const int rowCount = 5;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;

    readonly Button tapArea = new() { IsBackdrop = true };
    readonly Image highlight = Shine(760);
    readonly Sparks particleEffect = new(70);
    readonly BaseCardView cardView = new(400);
    readonly Text cardNameLabel = Title("", 84), cardRarityLabel = Label("", 40), levelLabel = Title("", 64);
    readonly Text tapLabel = Caption("card_upgrade_continue", 32);
    readonly CardProgressBarView cardProgressBar = new(56);
    readonly Stack cardInfoContainer = Layers(), propsContainer = Column(12), subPropsContainer = Column(12);
    readonly Text subPropsTitle = Label("", 34);
    readonly CardPropertyView[] propertyViews = MakeRows(areSub: false), subPropertyViews = MakeRows(areSub: true);

    CardRarityEnum rarity;
    int previousLevel, previousReqExp;
    Sequence? currentSkipSequence;

    public event Action? onClose;

    public override Button? EscapeButton => tapArea;
    public override Button? EnterButton => tapArea;

    public Task ApplyCard(ICard card, CancellationToken token)
    {
        rarity = card.Rarity;
        // The player's card has its new level by now: at level 5, the popup starts from 4 and from
        // the copies that level 4 needed.
        previousLevel = userCardsController.GetCardLevel(card.Id) - 1;
        previousReqExp = userCardsController.GetCardReqExp(card, previousLevel);
        particleEffect.Object.Active = false;
        highlight.Object.Active = false;
        levelLabel.Value = Helper.FormatCardLevel(localizationService, previousLevel);
        cardNameLabel.Value = Helper.FormatCardTitle(localizationService, card);
        cardRarityLabel.Value = localizationService.LocalizedOrKey($"rarity_{rarity.ToDataName()}");
        cardRarityLabel.Color = Rarity.Of(rarity).Text;
        // Starts full, with as many copies as the upgrade took. Given numbers instead of a card,
        // the bar keeps no current card, so a change to the player's card does not overwrite the
        // draining.
        cardProgressBar.SetExp(previousReqExp, previousReqExp);
        // Labels and active rows are set before this returns; the task ends when the rows and the
        // card view have finished applying.
        return Task.WhenAll([.. ApplyProperties(card.PropertyBlock.properties, token), cardView.ApplyCard(card, previousLevel, token)]);
    }

    public override void OnShow() => currentSkipSequence = PlayAnimations();

    protected override Component Build()
    {
        cardInfoContainer.With(
            cardNameLabel.Size(980, 110).Pin(.5f, .5f, 0, 700),
            cardRarityLabel.Pin(.5f, .5f, 0, 616),
            levelLabel.Pin(.5f, .5f, 0, -30),
            cardProgressBar.Width(560).Pin(.5f, .5f, 0, -120));
        subPropsContainer.With([Titled(subPropsTitle), .. subPropertyViews]);
        propsContainer.With([.. propertyViews, subPropsContainer]).Align(.5f, 1).Size(760, 580).Pin(.5f, .5f, 0, -500);
        var stage = Layers(
            highlight.Pin(.5f, .5f, 0, cardY),
            cardInfoContainer.Fill(),
            cardView.Pin(.5f, .5f, 0, cardY),
            particleEffect.Size(600, 500).Pin(.5f, .5f, 0, cardY),
            propsContainer,
            tapLabel.Pin(.5f, .5f, 0, -860));
        return tapArea.On(null).With(Dusk(Hue.Home), stage.OnStage());
    }

    protected override void Created() => tapArea.Clicked += OnTap;

    static CardPropertyView[] MakeRows(bool areSub) =>
        [.. Enumerable.Range(0, rowCount).Select(_ => new CardPropertyView(CardPropertyView.BigRowHeight, areSub))];

    List<Task> ApplyProperties(EntityProperty?[] properties, CancellationToken token)
    {
        int level = previousLevel + 1;
        // A value counts as grown if either difference is above zero. OfType passes over titles
        // and null entries, and Take keeps the slots within the row arrays.
        var grown = properties.OfType<DefaultEntityProperty>()
            .Where(prop => prop.GetValueDiff(previousLevel, level) > 0 || prop.GetNumberValueDiff(previousLevel, level) > 0)
            .Take(rowCount).ToArray();
        subPropsContainer.Object.Active = grown.Any(prop => prop.IsSubProperty);
        subPropsTitle.Value = localizationService.LocalizedOrKey(properties.OfType<TitleEntityProperty>().FirstOrDefault()?.Title ?? "");
        // Rows left active from an earlier card would show old values and add their own fades to
        // the sequence.
        foreach (var row in propertyViews.Concat(subPropertyViews)) row.Object.Active = false;

        List<Task> applying = [];
        foreach (var (slot, prop) in grown.Index())
        {
            // The slot runs on across both arrays: after two main properties, a sub-property lands
            // in subPropertyViews[2], and the two sub-rows before it stay inactive.
            var row = prop.IsSubProperty ? subPropertyViews[slot] : propertyViews[slot];
            row.Object.Active = true;
            applying.Add(row.ApplyProperty(prop, level, CardPropertyShowTypeEnum.Upgraded, token));
        }
        return applying;
    }

    Sequence PlayAnimations()
    {
        var card = cardView.Rect;
        var place = card.AnchoredPosition;
        // The resting place has to be read before this. Pinned to the middle, the card starts with
        // its centre on the popup's left edge: at a width of 1080, X is -540.
        card.AnchoredPosition = place with { X = -Rect.Size.X / 2 };
        var sequence = new Sequence(Object)
            .Pause(delay)
            .Append(card.MoveTo(place, cardMoveTime).Ease(Ease.OutCubic))
            .Join(cardView.Object.DoFadeIn(cardMoveTime))
            .Append(cardInfoContainer.Object.DoFadeIn(showTime))
            .Append(new Tween(Object, progressBarTime, () => Drain))
            .Join(cardProgressBar.DoSetUp(progressBarTime))
            .Append(ShowNewLevel)
            .Append(propsContainer.Object.DoFadeIn(showTime))
            .Join(card.ScaleTo(cardPunch, cardPunchDuration / 2).Repeat(Rounds.Yoyo, 2));
        // Appended rows fade in one after another, so three grown values add .3 seconds. Inactive
        // rows are left out, as they would only add waiting.
        foreach (var row in propertyViews.Concat(subPropertyViews).Where(row => row.Object.Active))
            sequence.Append(row.Object.DoFadeIn(propertyShowTime));
        return sequence.Append(tapLabel.Object.DoFadeIn(showTime));
    }

    /// <summary>
    /// Counts the copies down as part goes from 0 to 1: with 20 needed, a part of .25 shows 15/20.
    /// </summary>
    void Drain(float part)
    {
        cardProgressBar.SetExp(previousReqExp * (1 - part), previousReqExp);
        // Has to follow SetExp, which takes the ready colour and the arrow away as soon as the
        // copies fall below the need.
        cardProgressBar.SetAvailableColors(true);
    }

    void ShowNewLevel()
    {
        particleEffect.Object.Active = true;
        highlight.Object.Active = true;
        particleEffect.Play();
        audioController.PlaySound(AudioConstant.upgrade);
        cardView.SetLevel(previousLevel + 1);
        cardView.Halo = Rarity.Of(rarity).Top;
        levelLabel.Value = Helper.FormatCardLevel(localizationService, previousLevel + 1);
        levelLabel.Color = Colors.Growth;
        // Replaces the numbers until the next SetExp, so it has to come after the last step of
        // Drain.
        cardProgressBar.Text = localizationService.LocalizedOrKey("levelup");
    }

    void OnTap()
    {
        // A sequence that was never begun or has ended counts as not running, so the tap closes.
        // Completing it below makes the next tap end up here.
        if (currentSkipSequence is not { IsRunning: true })
        {
            onClose?.Invoke();
            return;
        }
        EngineConsole.Log("Skip animation...");
        currentSkipSequence.Complete();
    }
}
