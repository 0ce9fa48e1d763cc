using System.Globalization;

namespace Halden.App;

public static class StringExtensions
{
    /// <summary>Decimals only where they say something; thousands are parted by a space.</summary>
    public static string ToStorePriceString(this double price) =>
        price.ToString(price < 100 || price != Math.Truncate(price) ? "N2" : "N0", CultureInfo.InvariantCulture).Replace(',', ' ');
}
