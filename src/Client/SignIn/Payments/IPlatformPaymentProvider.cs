using Quillfen.Kinlay.Backend;
using Quillfen.Stratum.MarloTasks;

namespace Halden.SignIn.Payments;

/// <summary>The goods of the player's store.</summary>
public interface IPlatformPaymentProvider
{
    event Action<ProductsReceivedEventArgs>? onProductsReceived;

    /// <summary>By their names; empty before the first load.</summary>
    IReadOnlyDictionary<string, MarloPaymentProduct<MarloPaymentItem>> Products { get; }

    /// <summary>Loads the goods once, whoever asks. False when they cannot be had; the next call then tries again.</summary>
    MarloTask<bool> Initialize();
    /// <param name="paymentId">The game server's number of this purchase.</param>
    MarloTask<bool> BuyProduct(string offerIdent, uint offerUid, string productName, string productId, uint paymentId);
    MarloPaymentItem? GetProductItem(string productName, string productId);
    /// <summary>Buys the first item that there is.</summary>
    MarloTask<bool> BuyTestProduct(uint paymentId);
    /// <summary>Forgets the goods: another session may have others.</summary>
    void Reset();
}

/// <param name="localCurrency">As "USD"; empty when no product has one.</param>
public sealed record ProductsReceivedEventArgs(string localCurrency);
