/*
 * Takes a purchase from the request to the payment. Buy wraps the request in a holder and refuses
 * it unless Init has succeeded. BuyInner then asks for a mock variant in development sessions,
 * creates the payment at the account service and hands over to the subclass's ProceedBuy or to
 * MockPayment. Response must be set on the holder before that, because the mock reads the
 * transaction from it and Complete writes the outcome into it.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>A payment provider that can buy. The account service creates each payment before the store has its turn.</summary>
public abstract class PaymentProviderExtender(PaymentCommonComponents components, IMockPaymentDialog mockDialog, IKinlayTimer? timer = null)
    : PaymentProvider(components)
{
    protected MockPaymentExtender MockPayment { get; } =
        new(components.ApiSession.IsDev, components.HttpManager, components.ApiSession, mockDialog, timer);

    public sealed override void Buy(PaymentRequest requestParams, CancellationToken token)
    {
        Log.Trace("PaymentProvider Buy");
        var request = new PaymentRequestHolder(requestParams) { PaymentCommonComponents = CommonComponents };
        void Refuse(string reason) => request.Complete(PaymentResponseStatus.FAILED, ApiError.FromMessage(reason));
        // Initialized is tested first, because LastInitResult may be null until it is true.
        if (!Initialized) Refuse($"{Kind} was not initialized");
        else if (!LastInitResult!.Success) Refuse($"Init of the {Kind} failed with reason: {LastInitResult.ErrorMessage}");
        else
        {
            // On phones the store reports what it sold.
            if (!KinlayEngineUtils.GetPlatformIsMobile)
                request.OnComplete += response => CheckForSuccessPurchaseEventDispatch(response, request);
            // The purchase is not awaited here, so an exception from BuyInner arrives in Fail and
            // not at the caller of Buy.
            BuyInner(request, token).Fail(error =>
            {
                // A deferred mock has answered already when its update fails.
                if (!request.IsCompleted) request.Complete(PaymentResponseStatus.FAILED, ApiError.FromException(error));
            });
        }
    }

    /// <summary>The payment exists: takes the money and completes the request.</summary>
    protected abstract void ProceedBuy(PaymentRequestHolder request, CancellationToken token);

    /// <summary>What the account service must know of this provider's payment.</summary>
    protected virtual JObject? CreateRequestData(PaymentRequestHolder request) => null;

    /// <summary>
    /// CommonComponents already holds the new set. An override must call this one, or the mock
    /// keeps the old session.
    /// </summary>
    protected override void DoUpdatePaymentComponents(PaymentCommonComponents previous) => MockPayment.DoUpdatePaymentComponents(CommonComponents);

    async MarloTask BuyInner(PaymentRequestHolder request, CancellationToken token)
    {
        // Asked before the payment is created, since the body sent to the service says whether it
        // is a mock.
        var variant = MockPayment.IsMockAvailable ? await MockPayment.ChooseMockVariant() : MockPaymentDialogResult.UseRealPayment;
        bool isReal = variant == MockPaymentDialogResult.UseRealPayment;
        var response = await CommonComponents.HttpManager!.RegisterRequest<JObject, PaymentResponse>(
            new(CommonComponents.ApiSession, "/api/payment/create") { Data = CreateBody(request, isReal) });
        if (response.Error is { } error)
        {
            // Response is still null here, so Complete makes an empty one: the buyer gets the
            // error but no transaction.
            request.Complete(PaymentResponseStatus.FAILED, new() { Code = error.Code, Message = error.Message });
            return;
        }
        request.Response = response;
        if (response.Transaction == null) Log.Warning("Response does not have a transaction set");
        Log.Trace($"{Kind}: created payment id {response.Transaction?.Id}. Payment control given to native");
        if (isReal) ProceedBuy(request, token);
        else await MockPayment.ApplyMockVariant(variant, request, Id);
    }

    JObject CreateBody(PaymentRequestHolder request, bool isReal)
    {
        var data = CreateRequestData(request) ?? [];
        // A product_id that the subclass has set wins over the one of the request.
        if (!string.IsNullOrEmpty(request.ProductId) && !data.ContainsKey("product_id")) data["product_id"] = request.ProductId;
        var body = JObject.FromObject(new CreateRequestData
        {
            Amount = request.Amount,
            Currency = request.Currency,
            Payload = request.Payload,
            PayServiceId = Id,
            Data = data,
        });
        if (!isReal) body["fake"] = 1;
        return body;
    }

    void CheckForSuccessPurchaseEventDispatch(IPaymentResponse response, PaymentRequestHolder request)
    {
        if (response.Status != PaymentResponseStatus.SUCCESS) return;
        var transaction = response.Transaction;
        // Currency and amount fall back separately. Without a transaction, a request for 5 is
        // reported as 5 in DefaultCurrency; a transaction that names no currency keeps its own
        // amount and gets DefaultCurrency.
        OnItemPurchaseSucceeded(new(request.ProductId, transaction?.TransactionCurrency ?? DefaultCurrency, transaction?.TransactionAmount ?? request.Amount));
    }
}
