/*
 * Turns colour text into four floats by way of bytes: hex digits are widened to eight and read as
 * one number, and text without a leading # is looked up as a name.
 */
using System.Globalization;

namespace Quillfen.Stratum.Data;

/// <summary>A colour in the data: four parts from 0 to 1.</summary>
public readonly record struct Rgba(float R, float G, float B, float A = 1)
{
    public static readonly Rgba White = new(1, 1, 1);

    /// <summary>Reads "#rgb", "#rgba", "#rrggbb", "#rrggbbaa" and the colour names of HTML.</summary>
    public static bool TryParse(string text, out Rgba color)
    {
        color = default;
        if (!text.StartsWith('#')) return TryName(text, out color);
        string digits = text[1..];
        // Doubles each short digit: "#f80" becomes "ff8800", then gains "ff" below and is opaque.
        if (digits.Length is 3 or 4) digits = string.Concat(digits.Select(digit => new string(digit, 2)));
        if (digits.Length == 6) digits += "ff";
        if (digits.Length != 8 || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits)) return false;
        color = FromBytes((byte)(bits >> 24), (byte)(bits >> 16), (byte)(bits >> 8), (byte)bits);
        return true;
    }

    static bool TryName(string text, out Rgba color)
    {
        var known = System.Drawing.Color.FromName(text);
        color = FromBytes(known.R, known.G, known.B, known.A);
        // An unknown name doesn't throw but gives a colour that isn't known. System colours such
        // as "Window" are known too, yet refused.
        return known.IsKnownColor && !known.IsSystemColor;
    }

    static Rgba FromBytes(byte r, byte g, byte b, byte a) => new(r / 255f, g / 255f, b / 255f, a / 255f);
}
