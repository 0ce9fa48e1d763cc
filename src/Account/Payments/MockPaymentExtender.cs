/*
 * Ends a purchase the way a developer picked in a dialog, instead of through the store.
 * ChooseMockVariant comes first and yields the choice; once the account service has created the
 * payment, ApplyMockVariant plays the choice out on the request. What the deferred variants bring
 * after the request was completed is told through the two events. DoUpdatePaymentComponents
 * replaces the HTTP manager, the session and the development flag, which later calls then use.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>In development sessions a purchase can end as the developer wants, without the store.</summary>
public sealed class MockPaymentExtender(
    bool isDev, IRequestResponseManager? httpManager, ApiRequestSession? session, IMockPaymentDialog dialog, IKinlayTimer? timer = null)
{
    const string placeholderSession = "3919";
    static readonly TimeSpan deferredPurchaseDelay = TimeSpan.FromSeconds(15);
    /// <summary>
    /// Hides the constructor parameter of the same name, so the methods use this field, which is
    /// never null.
    /// </summary>
    readonly IKinlayTimer timer = timer ?? new KinlayTimer();

    /// <summary>A product, whether its payment is still open, and what went wrong.</summary>
    public event Action<string?, bool, string?>? ItemBecomePending;
    public event Action<string?>? ItemPurchaseSucceeded;

    public bool IsMockAvailable => isDev;

    /// <summary>
    /// Overwrites the captured constructor parameters. The flag is read from the new session, so
    /// IsMockAvailable can change here.
    /// </summary>
    public void DoUpdatePaymentComponents(PaymentCommonComponents components)
    {
        httpManager = components.HttpManager;
        session = components.ApiSession;
        isDev = session.IsDev;
    }

    public MarloTask<MockPaymentDialogResult> ChooseMockVariant()
    {
        if (!IsMockAvailable) throw new NotSupportedException("Mock is not supported for a non-dev project");
        dialog.ShowDialog(MarloTasksUtilities.GetCallbackTask<MockPaymentDialogResult>(out var choice));
        return choice;
    }

    public MarloTask ApplyMockVariant(MockPaymentDialogResult variant, PaymentRequestHolder request, int payServiceId) =>
        MockPayment(variant, request, payServiceId);

    /// <summary>
    /// Must run after the payment was created, because the transaction id is read from
    /// request.Response. Without a transaction the id is null and is sent as an empty text.
    /// </summary>
    public async MarloTask MockPayment(MockPaymentDialogResult option, PaymentRequestHolder request, int payServiceId)
    {
        Log.AssertNotNull(session, $"Session should be set for {nameof(MockPaymentExtender)}");
        Log.AssertNotNull(httpManager, $"HttpManager should be set for {nameof(MockPaymentExtender)}");
        int? transactionId = request.Response?.Transaction?.Id;
        switch (option)
        {
            // The request is left open: the caller must see to the payment and its completion, as
            // BuyInner does through ProceedBuy.
            case MockPaymentDialogResult.UseRealPayment:
                break;
            case MockPaymentDialogResult.FailResponse:
                request.Complete(PaymentResponseStatus.FAILED, ApiError.FromMessage("Mocking payment with failure."));
                break;
            case MockPaymentDialogResult.Cancel:
                request.Complete(PaymentResponseStatus.CANCELLED, ApiError.FromMessage("Operation was cancelled by user!"));
                break;
            case MockPaymentDialogResult.FailDeferredPurchase:
                await EmulateDeferredPurchase(request, "Mock payment deferred purchase error");
                break;
            case MockPaymentDialogResult.SuccessDeferredPurchase:
                await EmulateDeferredPurchase(request, null);
                // The request was completed as DEFERRED before the wait, so success is told by the
                // event, and only when the service accepted the payment.
                if (await EmulateUpdateRequestAsync(payServiceId, transactionId) == null) ItemPurchaseSucceeded?.Invoke(request.ProductId);
                break;
            default:
                string? error = await EmulateUpdateRequestAsync(payServiceId, transactionId);
                if (error != null) request.Complete(PaymentResponseStatus.FAILED, ApiError.FromMessage(error));
                else request.Complete(PaymentResponseStatus.SUCCESS);
                break;
        }
    }

    /// <summary>
    /// Completes the request first, so its OnComplete handlers run before the wait. The item then
    /// stays pending for 15 seconds and is closed with the error, or with null if it was paid.
    /// </summary>
    public async MarloTask EmulateDeferredPurchase(PaymentRequestHolder request, string? error)
    {
        Log.Trace($"{nameof(MockPaymentExtender)} Waiting for deferred purchase...");
        request.Complete(PaymentResponseStatus.DEFERRED);
        ItemBecomePending?.Invoke(request.ProductId, true, null);
        await timer.Wait(timer.Now + deferredPurchaseDelay);
        ItemBecomePending?.Invoke(request.ProductId, false, error);
    }

    /// <summary>Tells the account service that the store has been paid. Answers what went wrong, or null.</summary>
    public async MarloTask<string?> EmulateUpdateRequestAsync(int payServiceId, int? transactionId)
    {
        var update = new ApiRequest<JObject>(session, PaymentUpdateUtils.GetUriPath(payServiceId, null))
        {
            Data = new() { ["fake"] = $"{transactionId}", ["sid"] = "test_sid:" + (session?.SessionId ?? placeholderSession) },
            IsSecret = true,
        };
        var http = httpManager ?? throw new InvalidOperationException("There is no HTTP manager");
        var reply = await HttpExtentions.ParseHttpMessageAsync<JToken>(await http.RegisterRequest(HttpExtentions.ToHttpRequest(update), default));
        return reply.Error != null ? reply.Error.Message : GetResultError(reply.Data);
    }

    /// <summary>Null when the reply accepts the payment. A single item that cannot be read throws.</summary>
    public static string? GetResultError(JToken? reply)
    {
        // A single reply is judged as it stands, while of an array only the first item counts:
        // results 1 and 0 in this order give null, and an empty array gives the message below.
        if (reply is not JArray items) return ErrorOf(reply);
        if (items.Count == 0) return "Result array is empty!";
        try
        {
            return ErrorOf(items[0]);
        }
        catch (Exception error) when (error is ArgumentException or FormatException or InvalidOperationException or OverflowException)
        {
            return $"Exception while casting response's raw data: {error}'";
        }
    }

    /// <summary>
    /// Throws a FormatException when the item or its result is missing. GetResultError turns that
    /// into a text for an array; for a single reply it passes on through MockPayment to the caller.
    /// </summary>
    static string? ErrorOf(JToken? item)
    {
        int result = (int)(item?["result"] ?? throw new FormatException("The item has no result"));
        if (result == PaymentUpdateResponse.Accepted) return null;
        return $"Result of the payment.update should be 1 for the mock payment. But instead it is {result}'";
    }
}
