using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>A way to take money, as the account library drives it.</summary>
public interface IPaymentProviderInner : IPaymentProvider
{
    MarloTask<Result> Init(PaymentInitParams? initParams);
    void KinlayAuthorizedWithSuccess();
    void KinlayAuthorizedWithError(ApiError error);
    void UpdatePaymentComponents(PaymentCommonComponents components);
}

/// <summary>Makes the payment provider of one kind.</summary>
public interface IPaymentProviderFactory
{
    IPaymentProviderInner? CreatePaymentProvider(PaymentCommonComponents paymentCommonComponents);
}

/// <summary>The store's products to load at the start.</summary>
public sealed record PaymentInitParams(string[]? PaymentInitSKU = null);
