using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>A payment service for tests: the developer says how each purchase ends.</summary>
public sealed class FakePaymentProvider : PaymentProviderExtender
{
    const string advice = "Goto Kinlay Admin panel and configure your payment service.";

    public FakePaymentProvider(PaymentCommonComponents components, IMockPaymentDialog mockDialog)
        : base(components, mockDialog) => Provider = PaymentProviderType.Fake;

    protected override async MarloTask<Result> DoInit(PaymentInitParams? initParams)
    {
        Log.Warning("You're using fake payment provider. It supports only test payments. " + advice);
        return Result.SuccessResult(null);
    }

    protected override void ProceedBuy(PaymentRequestHolder request, CancellationToken token) =>
        throw new NotImplementedException("You're using fake payment provider. It doesnt support real payments. " + advice);
}

public sealed class FakeProviderFactory(IMockPaymentDialog mockDialog) : IPaymentProviderFactory
{
    public IPaymentProviderInner CreatePaymentProvider(PaymentCommonComponents paymentCommonComponents) =>
        new FakePaymentProvider(paymentCommonComponents, mockDialog);
}
