/*
 * Keeps a row of offer buttons in step with the offers service. Being enabled or hearing of a sync
 * only sets isDirty; Tick then starts the asynchronous update, one at a time. The update destroys
 * the views of offers that have gone and creates views for new ones, while an id already shown
 * keeps its view.
 */
using Engine;
using Halden.Shops.BankShop;
using Halden.Shops.Offers;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.OfferPopup;

/// <summary>A button at home for each special offer. Without any it takes no room.</summary>
public sealed class ShopOfferWidgetsView : Widget, ITickable
{
    [ZInject] readonly BankShopFactory factory = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly ShopOffersService offersService = null!;
    readonly Stack container = Row(0);
    readonly Dictionary<string, ShopOfferWidgetButtonView> views = [];
    bool isDirty, inUpdate;

    public void UpdateView() => isDirty = true;

    public async Task UpdateView(CancellationToken token)
    {
        inUpdate = true;
        try
        {
            ShopSpecialOfferModel[] offers = [.. offersService.GetSpecialOffers()];
            foreach (string id in views.Keys.Except(offers.Select(offer => offer.Id)).ToArray())
                if (views.Remove(id, out var gone)) gone.Object.Destroy();
            // The filter is evaluated offer by offer as the loop runs, so an id listed twice finds
            // its view on the second pass and is skipped.
            foreach (var offer in offers.Where(offer => !views.ContainsKey(offer.Id)))
                views.Add(offer.Id, await factory.CreateOfferWidgetView(offer, container.Object, token));
        }
        finally
        {
            // Reset after a failure or cancellation too, or Tick would start no further update.
            inUpdate = false;
        }
    }

    public void Tick()
    {
        if (!isDirty || inUpdate) return;
        // Cleared before the update starts, so a sync that arrives meanwhile sets it again and
        // leads to another pass.
        isDirty = false;
        UpdateView(Object.Life).Forget();
    }

    protected override Component Build() => container;

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnSpecialOffersSync>(UpdateView);
        UpdateView();
    }

    protected override void Disabled() => eventDispatcher.Unsubscribe<OnSpecialOffersSync>(UpdateView);
}
