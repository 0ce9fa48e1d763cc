namespace Quillfen.Kinlay.Backend;

/// <summary>One kind of goods of the catalogue, which makes an item for any price or quantity.</summary>
public interface IMarloPaymentProduct
{
    string? Id { get; set; }
    double BasePrice { get; set; }
    double Price { get; }
    double Discount { get; set; }
    double CurrencyStep { get; }
    bool IsDefault { get; }
    string? Image { get; set; }
    string Title { get; }
    string Description { get; }
    string DialogTitle { get; }
    MarloPaymentCurrency? Currency { get; }
    int MaxPrice { get; }

    MarloPaymentItem[] GetItems();
    MarloPaymentItem ItemForPrice(double price);
    MarloPaymentItem ItemForLocalPrice(double localPrice, bool lockLocalPrice);
    MarloPaymentItem ItemForQuantity(long quantity, bool unlimitedPrice);
    MarloPaymentItem ItemForBaseQuantity(long quantity, bool unlimitedPrice);
    MarloPaymentProduct Clone();
}
