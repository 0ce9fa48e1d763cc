/*
 * Shows money rewards, one picture for each currency with the total in that currency's colour, and
 * awaits the given delegate after each.
 */
using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Ui;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.RewardWindow;

/// <summary>Money, one currency after the other.</summary>
public sealed class RewardsCurrencyView : RewardsPictureView
{
    readonly Text amountLabel = Outlined("", 100);

    /// <param name="getWaitButton">Ends when the player has taken what is shown.</param>
    public async Task ApplyCurrencies(
        IEnumerable<ItemData> rewards, Func<CancellationToken, Task> getWaitButton, CancellationToken token)
    {
        // Entries of 100 and 50 in one currency give a single picture with the sum 150; its icon
        // and name come from the first entry.
        foreach (var currency in rewards.GroupBy(reward => reward.currencyItem))
        {
            Show(currency.First());
            amountLabel.Value = GuiHelpers.ToNumberString(currency.Sum(reward => reward.count));
            amountLabel.Color = Helper.GetCurrencyColor(currency.Key);
            await getWaitButton(token);
        }
    }

    protected override Component Build() => base.Build().With(amountLabel.Pin(.5f, .5f, 0, -370));
}
