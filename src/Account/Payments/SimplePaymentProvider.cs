/*
 * Reports a successful initialization with a null argument and without asking a store for
 * anything; a request that gets as far as ProceedBuy ends in a NotImplementedException.
 */
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>Creates payments, but has no store to pay them in.</summary>
public sealed class SimplePaymentProvider(PaymentCommonComponents components, IMockPaymentDialog mockDialog) : PaymentProviderExtender(components, mockDialog)
{
    protected override async MarloTask<Result> DoInit(PaymentInitParams? initParams) => Result.SuccessResult(null);
    protected override void ProceedBuy(PaymentRequestHolder request, CancellationToken token) => throw new NotImplementedException();
}
