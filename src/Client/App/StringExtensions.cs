using System.Globalization;
using Engine;
using Halden.Services.Localization;

namespace Halden.App;

public static class StringExtensions
{
    /// <summary>Decimals only where they say something; thousands are parted by a space.</summary>
    public static string ToStorePriceString(this double price) =>
        price.ToString(price < 100 || price != Math.Truncate(price) ? "N2" : "N0", CultureInfo.InvariantCulture).Replace(',', ' ');

    public static void SetOpacity(this Graphic img, float opacity) => img.Alpha = opacity;

    /// <summary>The game's language for one of the system.</summary>
    public static string ToLocale(this CultureInfo language) => language.TwoLetterISOLanguageName == "ru" ? Locale.Russian : Locale.English;
}
