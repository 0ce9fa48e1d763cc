using System.Numerics;
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Shops.Offers;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.OfferPopup;

/// <summary>The dark and the way out around a special offer, which brings its own template.</summary>
[Template("offer_popup")]
public sealed class OfferPopupView : Popup
{
    [ZInject] readonly Scope container = null!;
    readonly Stack offerContent = Column(0);
    readonly KitButton closeButton = Close();

    public event Action<ShopItemModel, Vector2>? onOfferPurchase;
    public event Action? onTimerEnds, onClose;

    /// <summary>There is no Enter: the popup opens by itself, and a stray key must not begin a payment.</summary>
    public override Button? EscapeButton => closeButton;

    protected override Edges Inset => 0;

    public async Task ApplyOffer(ShopSpecialOfferModel model, CancellationToken token)
    {
        token = this.GetTokenWithDestroy(token);
        offerContent.Object.DestroyChildren();
        var inner = Assetry.InstantiateSync<OfferPopupInnerView>(model.PopupBlueprintId, offerContent.Object, container);
        inner.onBuyClick += () => onOfferPurchase?.Invoke(model, inner.Rect.Position);
        inner.onTimerEnds += () => onTimerEnds?.Invoke();
        await inner.ApplyOffer(model, token);
    }

    protected override Component Content() => Column(0, offerContent, closeButton.Pin(1, 1, -72, -72));
    protected override void Created() => closeButton.Clicked += () => onClose?.Invoke();
}
