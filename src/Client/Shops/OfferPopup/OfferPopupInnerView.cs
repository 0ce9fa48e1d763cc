/*
 * Shows one special offer inside the popup by wrapping a banner with an upright layout of its own.
 * ApplyOffer hands the model to the banner, which fills itself in. The banner's buy and timer
 * events are raised again as this widget's events, so its owner can subscribe here without knowing
 * the banner.
 */
using Engine;
using Halden.Shops.BankShop.Blocks;
using Halden.Shops.Offers;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.OfferPopup;

/// <summary>A special offer as its popup shows it.</summary>
[Template("special_offer_popup")]
public sealed class OfferPopupInnerView : Widget
{
    readonly BankShopSpecialView specialView = new UprightBanner();

    public event Action? onBuyClick, onTimerEnds;

    public Task ApplyOffer(ShopSpecialOfferModel model, CancellationToken token) => specialView.ApplyOffer(model, isPopup: true, token);

    protected override Component Build() => Column(0, specialView);

    protected override void Created()
    {
        // The event is read when the banner fires, not now, so handlers added after creation are
        // still called; without any, nothing happens.
        specialView.onBuyClick += () => onBuyClick?.Invoke();
        specialView.onTimerEnds += () => onTimerEnds?.Invoke();
    }

    sealed class UprightBanner() : BankShopSpecialView(height: 1180)
    {
        protected override Component Build()
        {
            patternImage.Sprite = new TilePattern(OfferFace.Cut, .5f, .42f, Radius: 680, Tile: 240);
            // Only the style is taken from this temporary title; its empty text does not reach
            // offerTitle.
            offerTitle.Style = Title("", 68).Style;
            buyButton.Show(Label(Tone.Yellow, "", 64));
            return Layers(
                background.Fill(),
                patternImage.Fill(),
                offerTitle.Size(660, 96).Pin(.5f, 1, 0, -76),
                Chip("timer", timerLabel).Pin(.5f, 1, 0, -160),
                highlight.Size(480, 480).Pin(.5f, 1, -20, -460),
                bigRewardRoot.Pin(.5f, 1, -40, -460),
                characterImage.Size(330, 330).Pin(.5f, 1, 250, -610),
                discountContainer.Pin(.5f, 1, 300, -290),
                rewardsRoot.Size(800, 220).Pin(.5f, 0, 0, 324),
                buyButton.Size(560, 140).Pin(.5f, 0, 0, 116),
                oldPrice.Pin(.5f, 0, 0, 192));
        }
    }
}
