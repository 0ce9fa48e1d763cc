/*
 * Plays a currency reward in Reveal: the rewards are summed into one amount, the labels are
 * filled, and the icon flies out through the steps of ChestPanel. The total then counts up from
 * the player's money plus what earlier rewards have shown. The wallet is read here and not
 * changed.
 */
using System.Numerics;
using Engine;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

/// <summary>Money that comes out of a chest, and how the player's own grows by it.</summary>
public sealed class ChestCurrencyPanel : ChestPanel
{
    const float currencyTickTimeDelay = .1f, currencyTickTime = .8f;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly WalletController walletController = null!;
    readonly Image currencyIcon = new() { CatchesTaps = false }, currencyTotalIcon = new() { CatchesTaps = false };
    readonly Text currencyTitleLabel = Title("", 76), currencyAmountLabel = Outlined("", 100);
    readonly Text currencyTotalTitleLabel = Sentence("", 34), currencyTotalLabel = Label("", 56);

    public async Task Reveal(ItemData[] rewards, Vector2 from, CancellationToken token)
    {
        Begin();
        // The first reward stands for them all: the array must not be empty, and its counts are
        // added up as one currency.
        var currency = rewards[0].currencyItem;
        int amount = rewards.Sum(reward => reward.count);
        // With 1000 in the wallet, 150 counted as shown and an amount of 50, 100 came before, so
        // the total runs from 1100 to 1150. Math.Max keeps a smaller count from lowering the
        // start.
        int shownBefore = Math.Max(0, rewardsController.CountShown(RewardTypeEnum.Currency, rewards[0].item) - amount);
        long start = walletController.GetMoney(currency) + shownBefore;
        Apply(rewards, start, amount);
        audioController.PlayCurrency(currency);
        await FlyOut(from, token);
        await Explain(token);
        void ShowTotal(long total) => currencyTotalLabel.Value = GuiHelpers.ToNumberString(total);
        // Reckoned in double, because a float holds about seven digits and would blur a large
        // difference. The cast drops fractions: from 1100 to 1150, a part of .25 gives 1112.
        static long Between(long first, long last, float part) => first + (long)((last - first) * (double)part);
        // Begins once the explanation has faded in, and slows down towards the final total.
        await Motions.Change(Object, currencyTickTime, () => start, ShowTotal, start + amount, Between)
            .Ease(Ease.OutQuint).Delay(currencyTickTimeDelay).ToFrameTask(token);
        await Leave(token);
    }

    protected override Component Build()
    {
        flying.With(currencyIcon.Size(460, 460));
        info.With(
            currencyTitleLabel.Pin(.5f, .5f, 0, 730), currencyAmountLabel.Pin(.5f, .5f, 0, 90),
            Column(8, currencyTotalTitleLabel, Row(14, currencyTotalIcon.Size(64, 64), currencyTotalLabel)).Pin(.5f, .5f, 0, -740));
        return base.Build();
    }

    void Apply(ItemData[] rewards, long start, int amount)
    {
        // One key serves twice: by itself for the title, and after general_your_ for the heading
        // of the total.
        string nameKey = rewardsController.GetDefaultNameKeyByRewards(rewards);
        currencyTitleLabel.Value = localizationService.LocalizedOrKey(nameKey);
        currencyAmountLabel.Value = GuiHelpers.ToNumberString(amount, alwaysSign: true);
        currencyAmountLabel.Color = Helper.GetCurrencyColor(rewards[0].currencyItem);
        currencyTotalTitleLabel.Value = localizationService.LocalizedOrKey($"general_your_{nameKey}");
        // The starting total is already in place when the explanation fades in, before the count
        // begins.
        currencyTotalLabel.Value = GuiHelpers.ToNumberString(start);
        currencyIcon.Sprite = PrizePicture.Of(rewardsController.GetDefaultIconByRewards(rewards, RewardIconTypeEnum.Default));
        currencyTotalIcon.Sprite = walletController.GetCurrencyIcon(rewards[0].currencyItem);
    }
}
