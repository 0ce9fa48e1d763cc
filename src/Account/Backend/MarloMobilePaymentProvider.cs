using System.Globalization;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Backend;

/// <summary>Sells what the player's store knows, at the store's prices. Without a store the catalogue keeps its own.</summary>
public sealed class MarloMobilePaymentProvider<TUser, TProduct, TProductItem> : MarloPaymentProvider<TUser, TProduct, TProductItem>
    where TUser : MarloUser where TProduct : MarloPaymentProduct<TProductItem> where TProductItem : MarloPaymentItem, new()
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    readonly IMobilePaymentProvider? store;
    string? calculatedPrefix;

    public MarloMobilePaymentProvider(IMarloServerData<TUser, TProduct, TProductItem> data, IKinlaySDK kinlay, IMarloHttpConnection http)
        : base(data, kinlay, http)
    {
        // The stub only stands where a store is missing: it knows no product.
        store = Payment.Provider == PaymentProviderType.Stub ? null : Payment as IMobilePaymentProvider;
    }

    public override void Init() => store?.ProductAvailableToPurchaseChanged += ChangeAvailability;
    public override void Uninit() => store?.ProductAvailableToPurchaseChanged -= ChangeAvailability;

    public override async MarloTask<LoadInfoResult> LoadInfo(Dictionary<string, string>? extraArgs, CancellationToken token)
    {
        var result = await base.LoadInfo(extraArgs, token);
        if (!result.Success) return result;
        if (store == null || await AskStore(store, token) is not { } found) return result with { LocalCurrencyAppliedSuccessfully = false };
        string[] missing = ApplyStore(found);
        if (missing.Length == 0) return result;
        MarloHelper.Log("Some items seems to be absent in your store:" + string.Join(',', missing), LogLevel.Error);
        return result with { MissingSKUs = missing };
    }

    /// <summary>The item's name in the store.</summary>
    public string GetSKU(TProductItem item)
    {
        string name = string.Create(CultureInfo.InvariantCulture, $"{item.ProductID}.{item.Price}");
        calculatedPrefix ??= Payment.ProductsPrefix ?? Kinlay.PlatformConfig.GetSkuNamespace(shouldReturnEmptyString: true) ?? FindPrefix(name);
        return string.IsNullOrEmpty(calculatedPrefix) ? name : $"{calculatedPrefix}.{name}";
    }

    protected override void ComposePaymentRequest(TProductItem item, PaymentRequest request) => request.ProductId = GetSKU(item);

    /// <summary>What stands before the name in the session's list of products; of several beginnings the one that most products have.</summary>
    string? FindPrefix(string name)
    {
        string[] listed = Payment.SkuList ?? [];
        return listed.Where(sku => sku == name || sku.EndsWith("." + name))
            .Select(sku => sku == name ? "" : sku[..^(name.Length + 1)])
            .MaxBy(prefix => prefix.Length == 0 ? 0 : listed.Count(sku => sku.StartsWith(prefix)));
    }

    /// <summary>The store's products; null when it does not answer well, or not in time.</summary>
    async MarloTask<ISKUInfo[]?> AskStore(IMobilePaymentProvider store, CancellationToken token)
    {
        var request = store.RequestSKU([.. Products.SelectMany(product => product.Items).Select(GetSKU)]);
        var limit = MarloTasksUtilities.Delay(patience, token);
        if (await MarloTasksUtilities.WaitAny(request, limit) == limit)
        {
            MarloHelper.Log($"{Kind}.LoadInfo RequestSKU time out, but server responded successfully. Returning success.", LogLevel.Error);
            return null;
        }
        var answer = await request;
        if (answer.Success)
        {
            MarloHelper.Log($"{Kind}.LoadInfo RequestSKU (success) SKUs:{string.Join(',', answer.SKUs!.Select(info => info.productId))}");
            return answer.SKUs;
        }
        string message = $"{Kind}.LoadInfo RequestSKU failed with error: {answer.ErrorMessage}, "
            + "but server responded successfully. Returning success.";
        MarloHelper.Log(message, LogLevel.Error);
        return null;
    }

    /// <summary>Takes over the store's prices and drops the items that it does not know; answers with their names.</summary>
    string[] ApplyStore(ISKUInfo[] found)
    {
        var missing = new List<string>();
        foreach (var product in Products)
        {
            foreach (var item in product.Items)
            {
                item.SKUInfo = Array.FindLast(found, info => info.productId == GetSKU(item));
                if (item.SKUInfo == null) missing.Add(GetSKU(item));
                else item.LocalPrice = item.SKUInfo.priceAmountMicros / 1e6;
            }
            product.Items = product.Items.FindAll(item => item.SKUInfo != null);
        }
        var priced = Products.SelectMany(product => product.Items).FirstOrDefault(item => !string.IsNullOrEmpty(item.SKUInfo!.priceCurrencyCode));
        if (priced != null) Currency = new(priced.SKUInfo!.priceCurrencyCode, priced.Price / priced.LocalPrice);
        return [.. missing];
    }
}
