using System.Security.Cryptography;

namespace Server.Accounts;

/// <summary>Random texts, each of which stands for a value once and for a short time. They end with the server.</summary>
sealed class Vouchers<T>(TimeProvider time, TimeSpan life)
{
    readonly Dictionary<string, (T Value, long Issued)> open = [];

    public string Issue(T value)
    {
        foreach (var (old, entry) in open)
            if (IsOver(entry.Issued)) open.Remove(old);
        string voucher = RandomNumberGenerator.GetHexString(48, lowercase: true);
        open[voucher] = (value, time.GetTimestamp());
        return voucher;
    }

    public bool TrySpend(string voucher, out T value)
    {
        bool isKnown = open.Remove(voucher, out var entry);
        value = entry.Value;
        return isKnown && !IsOver(entry.Issued);
    }

    bool IsOver(long issued) => time.GetElapsedTime(issued) > life;
}
