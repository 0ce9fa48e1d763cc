using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments.Store;

/// <summary>The purchase package, as calls and events. All but the first two calls and the last need an initialized store.</summary>
public interface IEngineIapGateway
{
    event Action? OnInitializedSuccess;
    event Action<string>? OnInitializeFailed;
    event Action<EngineIapProduct>? OnPurchaseCompleted;
    /// <summary>The product, whether the player has cancelled, and the reason.</summary>
    event Action<EngineIapProduct, bool, string>? OnPurchaseError;
    event Action<EngineIapProduct>? OnDeferredPurchase;

    bool IsInitialized { get; }

    /// <summary>Ends when the store has been asked; its answer is an event.</summary>
    IMarloTask Initialize(string[]? sku);
    EngineIapProduct? GetProduct(string productId);

    /// <summary>The fetched products that can be bought: those of the list, or all for null.</summary>
    ISKUInfo[] GetAllSku(string[]? productIds);
    void Purchase(EngineIapProduct product, string? payload);
    void ConfirmPurchase(EngineIapProduct product);

    /// <param name="sku">None for all that are known.</param>
    /// <param name="callback">Gets null, or why the fetch has failed.</param>
    void FetchAdditionalProducts(string[]? sku, Action<string?> callback);

    /// <summary>True also while the store cannot tell.</summary>
    bool IsProductAvailableToPurchase(string id);
}
