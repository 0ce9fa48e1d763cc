using System.Globalization;

namespace Quillfen.Kinlay.Backend;

/// <summary>What the backend notes about a player, packed into one number.</summary>
public sealed class MarloFlags(ulong bits)
{
    public const string LIKES = "likes", UNSUBSCRIBED = "unsubscribed", SEX = "sex", ILOCALE = "ilocale",
        SOLVENCY = "solvency", ICOUNTRY = "icountry", STUB = "stub", DELETED = "deleted", VISITS = "visits";

    /// <summary>From the lowest bit upwards.</summary>
    static readonly BitData[] bitmap =
    [
        new(LIKES, 1), new(UNSUBSCRIBED, 1), new(SEX, 2), new(ILOCALE, 9), new(SOLVENCY, 4),
        new(ICOUNTRY, 9), new(STUB, 22), new(DELETED, 1), new(VISITS, 14),
    ];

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
        return (int)Shift(bits, first, first + bitmap[index].Length);
    }

    /// <summary>Of the lowest <paramref name="len"/> bits those from <paramref name="start"/> upwards, moved down to bit 0.</summary>
    public static ulong Shift(ulong test, int start, int len)
    {
        int above = 64 - len;
        return len == 0 ? 0 : (test << above) >> (above + start);
    }

    public override string ToString() => bits.ToString(CultureInfo.InvariantCulture);

    /// <summary>One field of the number, and how many bits it takes.</summary>
    public readonly record struct BitData(string Name, int Length)
    {
        public override string ToString() => Name;
    }
}
