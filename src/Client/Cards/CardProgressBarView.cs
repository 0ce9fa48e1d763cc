using System.Numerics;
using Engine;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Localization;
using Halden.Ui.Animations;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards;

/// <summary>How many copies of a card the player has, and how many its next level takes.</summary>
/// <param name="hasBar">False where there is room for the arrow alone.</param>
public sealed class CardProgressBarView(float height = 44, bool hasBar = true) : Widget
{
    const int noNextLevel = -1;
    const float flashAlpha = .6f;
    static readonly Vector2 shake = new(0, 4);

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    readonly CardArrowAnimation arrowAnimation = new();
    readonly Bar bar = new(height, Filling.Progress);
    readonly Image progressBarArrow = UpgradeMark(height * 1.5f), progressBarFlash = Flash(height * .32f);
    readonly Vector2 arrowPlace = new(height * .3f, 0);
    ICard? currentCard;
    int currentExp, currentReqExp = noNextLevel;
    Tween? tween, upgradeTween, shine;

    /// <summary>Stands in place of the numbers until they change.</summary>
    public string Text { set => bar.Text = value; }

    /// <summary>At the player's own level; the bar follows the card from then on.</summary>
    public void ApplyCard(ICard card)
    {
        currentCard = card;
        ApplyCardForReqExp(card, userCardsController.GetCardReqExp(card));
    }

    public void ApplyCard(ICard card, int level) => ApplyCardForReqExp(card, userCardsController.GetCardReqExp(card, level));

    /// <param name="reqExp">-1 for a card that has reached its highest level.</param>
    public void ApplyCardForReqExp(ICard card, int reqExp) => SetExp(userCardsController.GetCardExp(card.Id), reqExp);

    public void ClearCard()
    {
        currentCard = null;
        SetExp(0, noNextLevel);
    }

    public void SetExp(float exp, float reqExp)
    {
        currentExp = (int)exp;
        currentReqExp = (int)reqExp;
        ShowExp(exp);
        SetEnoughByExp(currentExp);
    }

    public void SetEnoughByExp(int exp)
    {
        SetAvailableColors(currentReqExp != noNextLevel && exp >= currentReqExp);
        Animate();
    }

    public void SetAvailableColors(bool available)
    {
        bar.Filling = available ? Filling.Ready : Filling.Progress;
        progressBarArrow.Object.Active = available;
    }

    /// <summary>Fills up to a number of copies, which counts at once. Each copy beyond the need flashes.</summary>
    /// <param name="useSpeed">The time is given as copies a second.</param>
    public Tween DoSetExp(int exp, float timeOrSpeed, bool useSpeed = false, Action<int>? onProgressChanged = null)
    {
        tween?.Complete();
        progressBarFlash.Alpha = 0;
        int from = currentExp, shown = from;
        currentExp = exp;
        tween = new Tween(Object, useSpeed ? Math.Abs(exp - from) / timeOrSpeed : timeOrSpeed, () => Step);
        return tween;

        void Step(float part)
        {
            if (currentReqExp == noNextLevel) return;
            float now = float.Lerp(from, exp, part);
            ShowExp(now);
            if (now >= currentReqExp) progressBarFlash.Alpha = flashAlpha * (now % 1);
            if ((int)now == shown) return;
            shown = (int)now;
            SetEnoughByExp(shown);
            onProgressChanged?.Invoke(shown);
        }
    }

    /// <summary>Trembles, as the bar does while an upgrade drains it.</summary>
    public Tween DoSetUp(float time)
    {
        bool isUp = false;
        return new Tween(Object, time, () => part =>
        {
            isUp = !isUp && part < 1;
            bar.Rect.AnchoredPosition = isUp ? shake : Vector2.Zero;
        });
    }

    protected override Component Build()
    {
        bar.Object.Active = hasBar;
        progressBarArrow.Object.Active = false;
        return Layers(bar.Fill(), progressBarFlash.Fill(), progressBarArrow.Pin(0, .5f, arrowPlace.X)).Height(height);
    }

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnUserCardChanged>(OnUserCardChanged);
        eventDispatcher.Subscribe<OnSyncCardProgressBars>(Animate);
        if (currentCard != null) ApplyCard(currentCard);
        else Animate();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnUserCardChanged>(OnUserCardChanged);
        eventDispatcher.Unsubscribe<OnSyncCardProgressBars>(Animate);
        Animate();
    }

    void OnUserCardChanged(OnUserCardChanged change)
    {
        if (currentCard?.Id == change.CardId) ApplyCard(currentCard);
    }

    void ShowExp(float exp)
    {
        bool isMax = currentReqExp == noNextLevel;
        bar.Text = isMax ? localizationService.LocalizedOrKey("card_exp_max") : $"{(int)exp}/{currentReqExp}";
        bar.Value = isMax ? 0 : exp / Math.Max(1, currentReqExp);
    }

    /// <summary>Begins the motions anew; they run only while the arrow is seen.</summary>
    void Animate()
    {
        upgradeTween?.Kill();
        shine?.Kill();
        progressBarArrow.Rect.AnchoredPosition = arrowPlace;
        if (!progressBarArrow.Object.IsLive) return;
        upgradeTween = arrowAnimation.Animate(progressBarArrow.Object, ignoreTimeScale: false);
        if (hasBar) shine = bar.Shine();
    }
}
