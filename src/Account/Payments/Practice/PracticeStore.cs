using Engine;
using Newtonsoft.Json;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Payments.Practice;

/// <summary>
/// Stands in for a phone's store and takes no money. A purchase is written to the player's folder before anybody hears
/// of it and stays there until it is confirmed. The game reaches the store through <see cref="PracticePurchasing"/> or
/// <see cref="PracticeBilling"/>.
/// </summary>
public sealed class PracticeStore(PlayerFolder folder, Clock clock, IPracticeStoreFront front) : IDefaultBindGlobal
{
    public const string FileName = "practice_store.json";
    public static readonly TimeSpan Deferral = TimeSpan.FromSeconds(15);

    List<PracticeReceipt>? open;

    /// <summary>A deferred purchase is paid now.</summary>
    public event Action<PracticeReceipt>? Paid;

    /// <summary>The purchases that are not confirmed yet, at most one of each product.</summary>
    public IReadOnlyList<PracticeReceipt> OpenPurchases => open ?? [];

    /// <summary>Reads the open purchases of earlier runs. While a file of them lies there that cannot be read, nothing is sold.</summary>
    public bool Connect()
    {
        if (open != null) return true;
        open = folder.Load(FileName, Parse);
        if (open == null && Path.Exists(folder.PathOf(FileName))) return false;
        open ??= [];
        foreach (var purchase in open.FindAll(IsDeferred)) AwaitPayment(purchase).Forget();
        return true;
    }

    /// <summary>Null for what is not for sale.</summary>
    public PracticeProduct? FindProduct(string productId) => front.ProductIds.Contains(productId) ? PracticeProduct.Read(productId) : null;

    public PracticeReceipt? FindPurchase(string productId) => OpenPurchases.FirstOrDefault(purchase => purchase.ProductId == productId);

    /// <summary>Never longer than a deferral lasts: when the purchase was made, the computer's clock may have been ahead.</summary>
    public bool IsDeferred(PracticeReceipt purchase)
    {
        double left = purchase.PaidAt - clock.Utc.ToUnixTimeMilliseconds();
        return left > 0 && left <= Deferral.TotalMilliseconds;
    }

    /// <param name="payload">Goes into the receipt.</param>
    public async Task<PracticeOutcome> Buy(string productId, string? payload)
    {
        await Wait.NextFrame();
        if (FindProduct(productId) is not { } product) return PracticeOutcome.ProductUnavailable;
        if (!Connect()) return Refuse(product, PracticeOutcome.PurchasingUnavailable);
        if (FindPurchase(productId) != null) return Refuse(product, PracticeOutcome.DuplicateTransaction);

        var outcome = await front.Ask(product);
        if (outcome == PracticeOutcome.UserCancelled) return outcome;
        var paidAt = outcome == PracticeOutcome.Deferred ? clock.Utc + Deferral : clock.Utc;
        var purchase = new PracticeReceipt($"practice-{Guid.NewGuid():N}", productId, payload, paidAt.ToUnixTimeMilliseconds());
        if (!TryWrite([.. OpenPurchases, purchase])) return Refuse(product, PracticeOutcome.PurchasingUnavailable);
        if (outcome == PracticeOutcome.Deferred) AwaitPayment(purchase).Forget();
        return outcome;
    }

    /// <summary>Closes the product's paid purchase. Null when there is none, or when it has to stay for want of room.</summary>
    public PracticeReceipt? Confirm(string productId)
    {
        if (FindPurchase(productId) is not { } purchase || IsDeferred(purchase)) return null;
        return TryWrite([.. OpenPurchases.Where(other => other != purchase)]) ? purchase : null;
    }

    static List<PracticeReceipt> Parse(string text)
    {
        var purchases = JsonConvert.DeserializeObject<List<PracticeReceipt?>>(text) ?? [];
        if (purchases.Exists(purchase => purchase?.ProductId == null)) throw new JsonException("A purchase names no product");
        return [.. purchases.OfType<PracticeReceipt>()];
    }

    PracticeOutcome Refuse(PracticeProduct product, PracticeOutcome refusal)
    {
        front.Explain(product, refusal);
        return refusal;
    }

    bool TryWrite(List<PracticeReceipt> purchases)
    {
        try
        {
            folder.WriteText(FileName, JsonConvert.SerializeObject(purchases));
        }
        catch (IOException error)
        {
            Log.Warning($"The practice store cannot write {FileName}: {error.Message}");
            return false;
        }
        open = purchases;
        return true;
    }

    async Task AwaitPayment(PracticeReceipt purchase)
    {
        await Wait.Until(() => !IsDeferred(purchase));
        Paid?.Invoke(purchase);
    }
}
