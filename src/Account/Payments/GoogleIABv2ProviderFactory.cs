using Engine;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments.Legacy;
using Quillfen.Kinlay.Payments.Practice;
using Quillfen.Kinlay.Payments.Store;

namespace Quillfen.Kinlay.Payments;

/// <summary>Builds the way to the store: through the purchase package or, on request, through the old billing plug-in.</summary>
public sealed class GoogleIABv2ProviderFactory(PracticeStore store, IMockPaymentDialog mockDialog, IEngineEventsHandler events)
    : IPaymentProviderFactory, IDefaultBindGlobal
{
    /// <summary>All legacy providers share one connection to the plug-in.</summary>
    LegacyBillingMainWrapper? legacyBilling;

    public IPaymentProviderInner CreatePaymentProvider(PaymentCommonComponents components)
    {
        if (components.ShouldUseOldPayment)
        {
            legacyBilling ??= new(new PracticeBilling(store));
            return new AndroidPaymentProvider(components, mockDialog, events, legacyBilling);
        }
        var platform = KinlayEngineUtils.GetPlatform;
        var adapter = new EngineIapGatewayAdapter(new EngineIapGateway(new PracticePurchasing(store), platform));
        return new EngineIapPaymentProvider(
            components, adapter, mockDialog, timeSettings: null, events, timer: null, new EngineIapReceiptParser(platform), platform);
    }
}
