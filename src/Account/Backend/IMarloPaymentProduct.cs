/*
 * Describes a product of the catalogue by its prices and texts and turns a price or a quantity
 * into a payment item. Because TItem is covariant, a product with a project's own item type also
 * serves where one of plain MarloPaymentItem is expected.
 */
namespace Quillfen.Kinlay.Backend;

/// <summary>One kind of goods of the catalogue, which makes an item for any price or quantity.</summary>
public interface IMarloPaymentProduct<out TItem> where TItem : MarloPaymentItem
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

    /// <summary>
    /// Here and below TItem may only be returned; a method that takes one as a parameter would not
    /// compile with "out".
    /// </summary>
    TItem[] GetItems();
    TItem ItemForPrice(double price);
    TItem ItemForLocalPrice(double localPrice, bool lockLocalPrice);
    TItem ItemForQuantity(long quantity, bool unlimitedPrice);
    TItem ItemForBaseQuantity(long quantity, bool unlimitedPrice);
    IMarloPaymentProduct<TItem> Clone();
}
