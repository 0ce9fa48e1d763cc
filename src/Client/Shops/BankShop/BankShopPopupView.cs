using Engine;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.BankShop;

/// <summary>The shop as a window of its own. Its edges darken while the list goes on behind them.</summary>
[Template("bank_shop_popup")]
public sealed class BankShopPopupView : BankShopBaseView
{
    /// <summary>A list that is no more than this higher than the window has no shadows.</summary>
    const float leastHidden = 100;

    readonly Image topShadow = EdgeShadow(atTop: true), botShadow = EdgeShadow(atTop: false);
    readonly KitButton closeButton = Close();
    ScrollView scrollRect = null!;

    public override Button? EscapeButton => closeButton;

    /// <param name="normalized">1 at the top of the list, 0 at its end.</param>
    public void UpdateShadows(float normalized)
    {
        float content = scrollRect.Content.Size.Y, viewport = scrollRect.Rect.Size.Y;
        float scrolled = (1 - normalized) * content, fade = .1f * viewport;
        bool isLong = content > viewport + leastHidden;
        topShadow.Object.Active = isLong;
        topShadow.Alpha = scrolled / fade;
        botShadow.Alpha = 1;
        botShadow.Object.Active = isLong && scrolled < content - fade;
    }

    protected override Component Build()
    {
        scrollRect = new ScrollView(list.Pad(32, 148, 32, 48)).Named("scrollRect");
        closeButton.Object.Add(new CloseViewButton());
        // Where the top bar has its menu on other screens.
        var corner = Layers(closeButton.Pin(1, 1, -76, -76));
        return Layers(new PageBackground(Hue.Shop).Fill(), scrollRect.OnStage(), topShadow, botShadow, corner.OnStage()).On(null);
    }

    protected override void Created() => scrollRect.Changed += () => UpdateShadows(scrollRect.NormalizedPosition.Y);
}
