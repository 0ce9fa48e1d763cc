/*
 * Takes a paid purchase from the store's report to its end. TryFinishTransactionAndConsume sends
 * the receipt with SendUpdate, and HandleItem settles each item of the reply: it has the purchase
 * consumed, ends the product's pending state, answers the buyer and announces an accepted
 * purchase. A purchase without a verdict is not consumed and stays pending, so that the store can
 * report it again. consumeInProgress is shared with the queue of product questions, which stands
 * still while a consume runs.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

// A paid purchase: its receipt goes to the account service, and only what that has judged is consumed in the store.
public abstract partial class MobilePaymentProvider
{
    static readonly TimeSpan longestConsume = TimeSpan.FromSeconds(10);

    /// <summary>The body of the update that is under way.</summary>
    JObject? previousPaymentUpdatePayload;
    bool consumeInProgress;

    /// <summary>
    /// A body set here counts as one under way until the next update has ended, so a purchase with
    /// an equal receipt can be turned away because of it.
    /// </summary>
    public void SetPreviousPaymentUpdatePayload(JObject? payload) => previousPaymentUpdatePayload = payload;

    /// <summary>The body of the update, with the receipt of the store's record.</summary>
    protected abstract JObject RequestFillPaymentUpdateBody(object purchase);

    /// <summary>Closes the purchase in the store and answers with <see cref="NativeResponseConsumeFinished"/>.</summary>
    protected abstract void RequestConsume(string? productId, string? responseTransactionId);

    /// <summary>
    /// With this default no two receipts are equal, so repeated updates are held back only where a
    /// subclass compares them.
    /// </summary>
    protected virtual bool ArePayloadsOfReceiptsEquals(JObject? receipt1, JObject? receipt2) => false;

    /// <param name="consumeInProcess">More consumes are queued, so the wait goes on.</param>
    protected void NativeResponseConsumeFinished(bool success, string? message, bool consumeInProcess)
    {
        Log.Trace($"{Kind}.NativeResponseConsumeFinished ({(success ? "success" : "failed")}) msg={message} consumeInProcess={consumeInProcess}");
        // The value of success only goes to the log: a failed consume ends the wait as well, and
        // Consume then returns true.
        if (!consumeInProcess) EndConsume();
    }

    /// <param name="request">Null when nobody waits for this purchase.</param>
    async MarloTask TryFinishTransactionAndConsume(object purchase, PaymentRequestHolder? request, string productId)
    {
        Log.Trace("TryFinishTransactionAndConsume. ProductId " + productId);
        if (!AuthorizedSuccess)
        {
            const string early = "Kinlay not authorized yet. Will continue just after authorization in method UpdatePendingPurchasesOnInit";
            Log.Trace($"{Kind}.TryFinishTransactionAndConsume: {early}");
            // Only the buyer is answered. The product stays pending, which makes
            // DoKinlayAuthorizedWithSuccess plan an update, provided that the init succeeded.
            Fail(request, early);
            return;
        }
        Log.Trace($"{Kind}.TryFinishTransactionAndConsume(). Will call payment/update now");
        var body = RequestFillPaymentUpdateBody(purchase);
        if (CommonComponents.ApiSession.SessionId is { Length: > 0 } sessionId) body["sid"] = sessionId;
        // Catches a purchase that is reported again while its first update still waits for the
        // reply. The pending state is left alone, because that first update settles it.
        if (AreUpdateRequestsTheSame(body))
        {
            Log.Trace($"{Kind}.TryFinishTransactionAndConsume() Prevent sending the same update request. {request?.ProductId}");
            request?.Complete(PaymentResponseStatus.CANCELLED, ApiError.FromMessage("Prevented the same payment/update request"));
            return;
        }
        if (await SendUpdate(body, request) is not { } items) return;

        foreach (var item in items)
        {
            // A reply can name other products too. For a buyer of A and the items B and A, B is
            // settled without a buyer and A answers the request; once it is completed, later items
            // get no buyer either.
            bool concernsBuyer = request is { IsCompleted: false } && (item.ProductId == productId || item.ProductId == null);
            await HandleItem(item, concernsBuyer ? request : null);
        }
        // An empty reply also gets past this line, so its buyer is answered and a retry is
        // planned.
        if (items.Any(item => item.ProductId == productId || item.ProductId == null)) return;
        Fail(request, NoInfoText(productId));
        RetryLater("no info for the product");
    }

    bool AreUpdateRequestsTheSame(JObject body) =>
        previousPaymentUpdatePayload != null && ArePayloadsOfReceiptsEquals(body, previousPaymentUpdatePayload);

    /// <summary>Null when no reply came.</summary>
    async MarloTask<PaymentUpdateResponse[]?> SendUpdate(JObject body, PaymentRequestHolder? request)
    {
        var update = new ApiRequest<JObject>(CommonComponents.ApiSession, PaymentUpdateUtils.GetUriPath(Id, null))
        {
            Data = body,
            IsSecret = true,
        };
        previousPaymentUpdatePayload = body;
        try
        {
            // The await keeps the try block open until the reply is there. Returning the task
            // itself would clear the payload at once and let a failed call get past the catch.
            return await PaymentUpdateUtils.RegisterUpdateRequest(CommonComponents.HttpManager!, update, default);
        }
        catch (Exception error)
        {
            // A restart cancels the calls under way. Its buyer must not wait for ever either: he holds the busy sign.
            Log.Trace($"{Kind}.TryFinishTransactionAndConsume() Got payment/update Exception: {error}");
            Fail(request, $"Got payment/update Exception: {error}");
            RetryLater("Got payment/update Exception");
            return null;
        }
        finally
        {
            // Cleared after a failure too, or the retry with the same receipt could be taken for a
            // repetition.
            previousPaymentUpdatePayload = null;
        }
    }

    /// <param name="request">The buyer whom this item answers, if any.</param>
    async MarloTask HandleItem(PaymentUpdateResponse item, PaymentRequestHolder? request)
    {
        // The order of the cases matters: an item without a product, or a recoverable one, is
        // dealt with before Consume, so its purchase stays open in the store. A rejected one is
        // consumed before its result is looked at, since it has been judged.
        if (item.ProductId is not { } productId)
        {
            Fail(request, item.Error?.Message ?? NoInfoText(request?.ProductId));
            RetryLater("responseError");
        }
        else if (item.Recoverable)
        {
            Log.Trace($"{Kind}.TryFinishTransactionAndConsume() Requestcallback trying to recover pending purchase later; product id = {productId}");
            Fail(request, "Got Recoverable Flag from Server");
            RetryLater("responseError with recover");
        }
        else if (!await Consume(productId, item.TransactionId))
        {
            string late = $"Got timeout waiting for consume of {productId}({item.TransactionId}) to be finished";
            Log.Error(late);
            Fail(request, late);
        }
        else if (item.Result != PaymentUpdateResponse.Accepted)
        {
            SetPending(productId, false, item.ErrorMessage);
            Fail(request, item.ErrorMessage);
        }
        else
        {
            // The buyer is answered first, because AnnouncePurchase may have to wait for the
            // store's product data.
            request?.Complete(PaymentResponseStatus.SUCCESS);
            SetPending(productId, false, null);
            await AnnouncePurchase(productId);
        }
    }

    /// <summary>False when the store does not answer in time.</summary>
    async MarloTask<bool> Consume(string productId, string? transactionId)
    {
        // Set before the request, since a store may answer within the call. Set afterwards, it
        // would wipe out that answer, and the wait would last the full ten seconds.
        consumeInProgress = true;
        RequestConsume(productId, transactionId);
        var limit = timer.Now + longestConsume;
        await MarloTasksUtilities.WaitWhile(() => consumeInProgress && timer.Now < limit);
        if (!consumeInProgress) return true;
        // The flag must fall after a timeout as well, or the product questions would stay blocked.
        EndConsume();
        return false;
    }

    /// <summary>
    /// The flag is cleared before the check, which would otherwise find a consume in progress and
    /// leave the next question waiting.
    /// </summary>
    void EndConsume()
    {
        consumeInProgress = false;
        CheckForRequestSkuQueue();
    }

    /// <summary>
    /// The price comes from the cache when it is there, otherwise from the store. Without it only
    /// the announcement is dropped: by now the buyer has been answered and the product is no longer
    /// pending.
    /// </summary>
    async MarloTask AnnouncePurchase(string productId)
    {
        if (await RequestSKU([productId]) is { Success: true, SKUs: [var info, ..] }) OnItemPurchaseSucceeded(PurchaseDataOf(info));
        else Log.Error($"Can't get sku info for product {productId}. OnItemPurchaseSucceeded can't be dispatched)");
    }

    static string NoInfoText(string? productId) =>
        "Server Response doesnt contain any info for current payment request. Product id = " + productId;
}
