using System.Globalization;
using Halden.SignIn.Payments;
using Quillfen.Kinlay.Backend;
using Quillfen.Stratum.MarloTasks;

namespace Gallery;

/// <summary>The sample player has no account and so no store. This one names the price that a product's id holds, and sells nothing.</summary>
sealed class SamplePrices : IPlatformPaymentProvider
{
    public event Action<ProductsReceivedEventArgs>? onProductsReceived { add { } remove { } }

    public IReadOnlyDictionary<string, MarloPaymentProduct<MarloPaymentItem>> Products { get; } =
        new Dictionary<string, MarloPaymentProduct<MarloPaymentItem>>();

    public MarloPaymentItem GetProductItem(string productName, string productId) => new()
    {
        Price = double.Parse(productId[(productName.Length + 1)..], CultureInfo.InvariantCulture),
        Currency = new("USD", 1),
    };

    public MarloTask<bool> Initialize() => Answer(true);
    public MarloTask<bool> BuyProduct(string offerIdent, uint offerUid, string productName, string productId, uint paymentId) => Answer(false);
    public MarloTask<bool> BuyTestProduct(uint paymentId) => Answer(false);
    public void Reset() { }

    static async MarloTask<bool> Answer(bool answer) => answer;
}
