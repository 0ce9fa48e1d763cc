using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>Stands where the session names no way to pay.</summary>
public sealed class StubPaymentProvider : PaymentProvider, IMobilePaymentProvider
{
    readonly RequestSKUResult skuResult = new(true, []);

    public StubPaymentProvider(PaymentCommonComponents components) : base(components) => Provider = PaymentProviderType.Stub;

    public event Action<string, bool, string?>? ProductAvailableToPurchaseChanged { add { } remove { } }

    public override void Buy(PaymentRequest requestParams, CancellationToken token)
    {
        var config = CommonComponents.ApplicationConfig;
        string route = $"platform={config.Platform}, clientType={config.ClientType}";
        throw new InvalidOperationException($"Ask your server-buddy to configure payment route for {route}");
    }

    public async MarloTask<RequestSKUResult> RequestSKU(string[] skus) => skuResult;
    public bool IsProductAvailableToPurchase(string sku) => throw new NotImplementedException();
    protected override async MarloTask<Result> DoInit(PaymentInitParams? initParams) => Result.SuccessResult(null);
}

public sealed class StubProviderFactory : IPaymentProviderFactory
{
    public IPaymentProviderInner CreatePaymentProvider(PaymentCommonComponents paymentCommonComponents) => new StubPaymentProvider(paymentCommonComponents);
}
