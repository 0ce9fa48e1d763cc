using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Payments.Legacy;
using Quillfen.Kinlay.Payments.Practice;
using Quillfen.Network.Http;

namespace Tests;

/// <summary>A store's provider over the practice store. The test answers for the player and for the account service.</summary>
sealed class StoreBuyer : IPracticeStoreFront, IEngineEventsHandler, IDisposable
{
    public const string Gems = "gems.0.99", Box = "boxes.1.99";

    /// <param name="billing">Takes the place of the practice store.</param>
    public StoreBuyer(bool isLegacy = false, string? file = null, IGooglePaymentController? billing = null)
    {
        if (file != null) Game.App.Scope.Get<PlayerFolder>().WriteText(PracticeStore.FileName, file);
        Store = new(Game.App.Scope.Get<PlayerFolder>(), Game.App.Loop.Clock, this);
        var components = new PaymentCommonComponents { HttpManager = Game.Link, ShouldUseOldPayment = isLegacy };
        Provider = billing != null
            ? new AndroidPaymentProvider(components, MockPaymentDialog.Fail, this, billing)
            : (MobilePaymentProvider)new GoogleIABv2ProviderFactory(Store, MockPaymentDialog.Fail, this).CreatePaymentProvider(components);
        Provider.ProductAvailableToPurchaseChanged += (_, isAvailable, _) => Heard.Add(isAvailable ? "available" : "pending");
        Provider.ItemPurchaseSucceeded += data => Heard.Add(FormattableString.Invariant($"sold {data.LocalPrice} {data.CurrencyId}"));
        Game.Link.Trouble = Answer;
    }

    public event Action? OnPaused { add { } remove { } }
    public event Action? OnResumed;

    public HeadlessGame Game { get; } = new();
    public PracticeStore Store { get; }
    public MobilePaymentProvider Provider { get; }
    public IReadOnlyCollection<string> ProductIds => [Gems, Box];

    /// <summary>What the player does in the store's window.</summary>
    public Task<PracticeOutcome> Choice { get; set; } = Task.FromResult(PracticeOutcome.Paid);
    /// <summary>The replies to the next updates; after them each is accepted. "$ITEM" stands for the purchase's two ids.</summary>
    public Queue<string> Replies { get; } = [];
    /// <summary>The outcomes of purchases and the provider's events, in their order.</summary>
    public List<string> Heard { get; } = [];
    public List<(double Time, JObject Body)> Updates { get; } = [];

    /// <summary>Signs in, loads the prices, and lets the first update of all products pass.</summary>
    public StoreBuyer Start()
    {
        Provider.Init(new([Gems, Box]));
        Game.Run(.2);
        Provider.KinlayAuthorizedWithSuccess();
        Provider.RequestSKU([Gems, Box]);
        Game.Run(4);
        return this;
    }

    public void Buy(string productId = Gems, JObject? payload = null)
    {
        Provider.Buy(new()
        {
            ProductId = productId,
            Payload = payload,
            OnComplete = response => Heard.Add($"{response.Status} {response.Error?.Message}".Trim()),
        }, default);
        Game.Run(1);
    }

    public void Resume() => OnResumed?.Invoke();
    public void Dispose() => Game.Dispose();

    Task<PracticeOutcome> IPracticeStoreFront.Ask(PracticeProduct product) => Choice;
    void IPracticeStoreFront.Explain(PracticeProduct product, PracticeOutcome refusal) { }

    HttpResponse Answer(HttpRequest request)
    {
        if (request.Uri.AbsolutePath == "/api/payment/create") return new(request, 200, HttpBody.Json("""{"transaction": {"id": 42}}"""));
        if (!request.Uri.AbsolutePath.StartsWith("/payment/update/")) return new(request, 200);
        var body = JObject.Parse(request.Body!.AsText());
        Updates.Add((Game.App.Loop.Clock.Real, body));
        var receipt = JObject.Parse((string)body["purchase"]!["originalJson"]!);
        string item = $""" "productId": "{receipt["productId"]}", "transactionId": "{receipt["orderId"]}" """;
        string reply = Replies.TryDequeue(out string? next) ? next : """[{$ITEM, "result": 1}]""";
        return int.TryParse(reply, out int status) ? new(request, status) : new(request, 200, HttpBody.Json(reply.Replace("$ITEM", item)));
    }
}
