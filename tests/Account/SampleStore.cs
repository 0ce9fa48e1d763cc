/*
 * Stands in for a mobile store and answers inside the call: Buy invokes the request's callback
 * with Answer, and RequestSKU returns a finished task with Goods. IsSilent turns both into
 * questions that stay open, though Buy still records the request. A test therefore sets Goods,
 * Answer and IsSilent before the call that is to use them.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Stratum.MarloTasks;

namespace Tests;

/// <summary>A store in which the test says what there is and how purchases end.</summary>
sealed class SampleStore : PaymentProvider, IMobilePaymentProvider
{
    /// <summary>
    /// The provider type is filled in from JSON, under the same pay_provider key that a session's
    /// payment services use.
    /// </summary>
    public SampleStore() : base(new()) => Tools.JSONPopulate(new JObject { ["pay_provider"] = (int)PaymentProviderType.GoogleIABv2 }, this);

    public event Action<string, bool, string?>? ProductAvailableToPurchaseChanged { add { } remove { } }

    public List<ISKUInfo> Goods { get; } = [];
    public bool IsSilent { get; set; }
    public PaymentResponse Answer { get; set; } = new();
    public List<PaymentRequest> Bought { get; } = [];

    public override void Buy(PaymentRequest requestParams, CancellationToken token)
    {
        Bought.Add(requestParams);
        if (!IsSilent) requestParams.OnComplete!(Answer);
    }

    /// <summary>
    /// The silent task comes from a source that nobody completes. Otherwise the whole of Goods is
    /// copied into the result, whatever skus were asked for.
    /// </summary>
    public MarloTask<RequestSKUResult> RequestSKU(string[] skus) =>
        IsSilent ? new MarloTaskCompletionSource<RequestSKUResult>().ResultTask : MarloTasksUtilities.GetCompletedTask(new RequestSKUResult(true, [.. Goods]));

    public bool IsProductAvailableToPurchase(string sku) => true;
    protected override async MarloTask<Result> DoInit(PaymentInitParams? initParams) => Result.SuccessResult(null);

    public sealed record Good(string productId, double Price, string priceCurrencyCode) : ISKUInfo
    {
        public string? title => null;
        public string? price => null;
        public string? description => null;
        public SKUType type => SKUType.INAPP;
        /// <summary>
        /// Rounds before the cast, which would cut off the fraction when the product falls just
        /// below a whole number. 2.125 gives 2125000.
        /// </summary>
        public long priceAmountMicros => (long)Math.Round(Price * 1e6);
    }
}
