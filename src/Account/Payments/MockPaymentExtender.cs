using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>In development sessions a purchase can end as the developer wants, without the store.</summary>
public sealed class MockPaymentExtender(PaymentCommonComponents components, IMockPaymentDialog dialog)
{
    static readonly TimeSpan deferredPurchaseDelay = TimeSpan.FromSeconds(15);

    /// <summary>A product, whether its payment is still open, and what went wrong.</summary>
    public event Action<string?, bool, string?>? ItemBecomePending;
    public event Action<string?>? ItemPurchaseSucceeded;

    public PaymentCommonComponents Components { private get; set; } = components;
    public bool IsMockAvailable => Components.ApiSession.IsDev;

    public MarloTask<MockPaymentDialogResult> ChooseMockVariant()
    {
        if (!IsMockAvailable) throw new NotSupportedException("Mock is not supported for a non-dev project");
        dialog.ShowDialog(MarloTasksUtilities.GetCallbackTask<MockPaymentDialogResult>(out var choice));
        return choice;
    }

    public async MarloTask ApplyMockVariant(MockPaymentDialogResult variant, PaymentRequestHolder request, int payServiceId)
    {
        switch (variant)
        {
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
                if (await EmulateUpdateRequestAsync(payServiceId, request) == null) ItemPurchaseSucceeded?.Invoke(request.ProductId);
                break;
            default:
                var error = await EmulateUpdateRequestAsync(payServiceId, request);
                if (error != null) request.Complete(PaymentResponseStatus.FAILED, ApiError.FromMessage(error));
                else request.Complete(PaymentResponseStatus.SUCCESS);
                break;
        }
    }

    async MarloTask EmulateDeferredPurchase(PaymentRequestHolder request, string? error)
    {
        Log.Trace($"{nameof(MockPaymentExtender)} Waiting for deferred purchase...");
        request.Complete(PaymentResponseStatus.DEFERRED);
        ItemBecomePending?.Invoke(request.ProductId, true, null);
        await MarloTasksUtilities.Delay(deferredPurchaseDelay);
        ItemBecomePending?.Invoke(request.ProductId, false, error);
    }

    /// <summary>Tells the account service that the store has been paid. Answers what went wrong, or null.</summary>
    async MarloTask<string?> EmulateUpdateRequestAsync(int payServiceId, PaymentRequestHolder request)
    {
        var update = new ApiRequest<JObject>(Components.ApiSession, $"/payment/update/{payServiceId}")
        {
            Data = new() { ["fake"] = $"{request.Response?.Transaction?.Id}", ["sid"] = "test_sid:" + (Components.ApiSession.SessionId ?? "3919") },
            IsSecret = true,
        };
        var reply = HttpExtentions.ParseHttpMessage<JToken>(await Components.HttpManager!.RegisterRequest(HttpExtentions.ToHttpRequest(update), default));
        return reply.Error != null ? reply.Error.Message : GetResultError(reply.Data);
    }

    static string? GetResultError(JToken? reply)
    {
        if (reply is JArray { Count: 0 }) return "Result array is empty!";
        var item = (reply is JArray array ? array[0] : reply) as JObject;
        return item?["result"] is not JValue { Type: JTokenType.Integer } result ? "Exception while casting response's raw data: " + reply
            : (long)result == 1 ? null
            : $"Result of the payment.update should be 1 for the mock payment. But instead it is {result}";
    }
}
