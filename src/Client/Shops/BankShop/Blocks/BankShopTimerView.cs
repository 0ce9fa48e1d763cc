/*
 * Shows a description beside a countdown to a fixed end on the real-time clock. ApplyTimer keeps
 * the end and the text, and EverySecond calls UpdateTimer, which works out the remainder anew each
 * time, so no error adds up. Localize rewrites both labels from the kept values.
 */
using Engine;
using Halden.Common;
using Halden.Shops.Offers;
using Halden.Ui.Components;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.BankShop.Blocks;

/// <summary>Counts down to the end of a group, and stays at zero.</summary>
[Template("bank_shop_timer")]
public sealed class BankShopTimerView() : BankShopElementView(height: 48)
{
    static readonly SKColor defaultColor = Colors.Sentence;

    [ZInject] readonly Clock clock = null!;
    readonly Text textLabel = Small("", defaultColor), timerLabel = Small("", Colors.Cream, 28);
    string description = "";
    float endRealTime;

    public override float HeightSizeOffset => 0;

    public void ApplyTimer(ShopOfferGroupTimerModel model)
    {
        description = model.Description;
        endRealTime = model.EndRealTime;
        textLabel.Color = model.OverrideColor ? Helper.ToColor(model.Color) : defaultColor;
        Localize();
    }

    /// <summary>
    /// The remainder is cut at zero: with an end of 100 and a clock at 97 it shows 3, and at 105 it
    /// shows 0.
    /// </summary>
    public void UpdateTimer() =>
        timerLabel.Value = Helper.GetTimeLocalizedFormat((float)Math.Max(0, endRealTime - clock.Real), localizationService);

    public void ClearTimer()
    {
        textLabel.Value = "N/A";
        // Replaced too, or the next Localize would bring the old description back.
        description = "N/A";
        textLabel.Color = defaultColor;
    }

    protected override Component Build() => Row(14, textLabel, Chip("timer", timerLabel)).Align(1, .5f);
    protected override void Created() => Object.Add(new EverySecond(UpdateTimer));

    protected override void Enabled()
    {
        base.Enabled();
        // In a header it takes what it needs and leaves the rest to the line.
        Rect.Flexible = default;
    }

    protected override void Localize()
    {
        textLabel.Value = localizationService.LocalizedOrKey(description);
        UpdateTimer();
    }
}
