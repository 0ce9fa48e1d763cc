/*
 * Shows a pooled tooltip on click and keeps at most one open, giving the old one back before it
 * spawns the next.
 */
using Engine;
using Halden.Ui.Tooltips;

namespace Halden.Ui.Widgets;

/// <summary>Beside a button: a click explains what the target is.</summary>
public sealed class TooltipButton(string key, RectTransform target) : ButtonAction
{
    [ZInject] readonly DefaultTooltipPool tooltipPool = null!;
    DefaultTooltip? currentTooltip;

    protected override void Click()
    {
        if (currentTooltip != null) Close(currentTooltip);
        currentTooltip = tooltipPool.Spawn(target, key);
        currentTooltip.OnClose += Close;
    }

    void Close(BaseTooltip tooltip)
    {
        // Unsubscribed before the return, so the pool gets the tooltip without this handler.
        tooltip.OnClose -= Close;
        tooltipPool.Despawn(tooltip);
        currentTooltip = null;
    }
}
