using System.Numerics;
using Engine;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Localization;
using Halden.Ui.Animations;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards;

/// <summary>How many copies of a card the player has, and how many its next level takes.</summary>
public sealed class CardProgressBarView(float height = 44) : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    readonly CardArrowAnimation arrowAnimation = new();
    readonly Bar bar = new(height, Filling.Progress);
    readonly Image progressBarArrow = UpgradeMark(height * 1.5f);
    int currentExp, currentReqExp;
    Tween? tween, upgradeTween;

    public void ApplyCard(ICard card) => SetExp(userCardsController.GetCardExp(card.Id), userCardsController.GetCardReqExp(card));

    /// <param name="reqExp">-1 for a card that has reached its highest level.</param>
    public void SetExp(int exp, int reqExp)
    {
        (currentExp, currentReqExp) = (exp, reqExp);
        progressBarArrow.Object.Active = reqExp != -1;
        if (reqExp != -1) Show(exp);
        else (bar.Text, bar.Value) = (localizationService.LocalizedOrKey("card_exp_max"), 0);
    }

    /// <summary>Fills up to a number of copies, which counts at once.</summary>
    public Tween DoSetExp(int exp, float seconds, Action<int>? onProgressChanged = null)
    {
        tween?.Complete();
        int from = currentExp, shown = from;
        currentExp = exp;
        return tween = new Tween(Object, seconds, () => part =>
        {
            if (currentReqExp == -1) return;
            float now = float.Lerp(from, exp, part);
            bar.Value = now / currentReqExp;
            if ((int)now == shown) return;
            shown = (int)now;
            Show(shown);
            onProgressChanged?.Invoke(shown);
        });
    }

    Vector2 ArrowPlace => new(height * .2f, 0);

    protected override Component Build() => Layers(bar.Fill(), progressBarArrow.Pin(0, .5f, ArrowPlace.X)).Height(height);

    void Show(int exp)
    {
        bool isEnough = exp >= currentReqExp;
        bar.Text = $"{exp}/{currentReqExp}";
        bar.Value = (float)exp / currentReqExp;
        bar.Filling = isEnough ? Filling.Ready : Filling.Progress;
        if (isEnough == upgradeTween is { IsRunning: true }) return;
        progressBarArrow.Filter = isEnough ? null : Group.Grey;
        progressBarArrow.Rect.AnchoredPosition = ArrowPlace;
        if (isEnough) upgradeTween = arrowAnimation.Animate(progressBarArrow.Object, ignoreTimeScale: false);
        else upgradeTween?.Kill();
    }
}
