using Engine;
using Halden.Ui.Tooltips;

namespace Halden.Cards.CardPopup;

/// <summary>Holds at most one tooltip, and gives it back to the pool when it closes.</summary>
public sealed class CardPopupTooltip : Component
{
    [ZInject] readonly DefaultTooltipPool tooltipPool = null!;
    DefaultTooltip? currentTooltip;

    public void ShowTooltip(RectTransform anchor, string text, string title = "", Sprite? sprite = null)
    {
        Close();
        currentTooltip = tooltipPool.Spawn(anchor, text, null, title, sprite);
        currentTooltip.OnClose += OnClose;
    }

    public void Close()
    {
        if (currentTooltip == null) return;
        currentTooltip.OnClose -= OnClose;
        tooltipPool.Despawn(currentTooltip);
        currentTooltip = null;
    }

    void OnClose(BaseTooltip _) => Close();
}
