using System.Globalization;

namespace Quillfen.Kinlay.Backend;

/// <summary>What the backend notes about a player, packed into one number.</summary>
public sealed class MarloFlags(ulong bits)
{
    public const string LIKES = "likes", UNSUBSCRIBED = "unsubscribed", SEX = "sex", ILOCALE = "ilocale",
        SOLVENCY = "solvency", ICOUNTRY = "icountry", STUB = "stub", DELETED = "deleted", VISITS = "visits";

    /// <summary>From the lowest bit upwards.</summary>
    static readonly (string Name, int Length)[] bitmap =
        [(LIKES, 1), (UNSUBSCRIBED, 1), (SEX, 2), (ILOCALE, 9), (SOLVENCY, 4), (ICOUNTRY, 9), (STUB, 22), (DELETED, 1), (VISITS, 14)];

    public bool Likes => GetValue(bits, LIKES) > 0;
    public bool Unsubscribed => GetValue(bits, UNSUBSCRIBED) > 0;
    public int Sex => GetValue(bits, SEX);
    public int Solvency => GetValue(bits, SOLVENCY);
    public bool Deleted => GetValue(bits, DELETED) > 0;
    public int Visits => GetValue(bits, VISITS);

    public static explicit operator MarloFlags(string? text) => new(string.IsNullOrEmpty(text) ? 0 : ulong.Parse(text, CultureInfo.InvariantCulture));
    public static explicit operator MarloFlags(ulong bits) => new(bits);
    public static explicit operator MarloFlags(int bits) => new(checked((ulong)bits));

    public static int GetValue(ulong bits, string name)
    {
        int index = Array.FindIndex(bitmap, field => field.Name == name);
        if (index < 0) throw new ArgumentException($"Bitdata with name {name} doesnt exist");
        int first = bitmap[..index].Sum(field => field.Length);
        return (int)(bits >> first & (1UL << bitmap[index].Length) - 1);
    }

    public override string ToString() => bits.ToString(CultureInfo.InvariantCulture);
}
