using System.Globalization;

namespace Quillfen.Kinlay.Payments.Practice;

/// <summary>Something that the practice store sells. Its id is its name and its price: "gems.0.99".</summary>
public sealed record PracticeProduct(string Id, string Name, decimal Price)
{
    public const string Currency = "USD";

    public string Description => $"Practice purchase of {Name}";
    public string PriceText => Price.ToString(CultureInfo.InvariantCulture);

    /// <summary>Null for an id that does not end in a price.</summary>
    public static PracticeProduct? Read(string id) =>
        id.Split('.', 2) is [var name, var text]
        && decimal.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out decimal price)
            ? new(id, name, price)
            : null;
}
