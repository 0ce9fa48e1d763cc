namespace Quillfen.Stratum.Utils;

/// <summary>Unix time. A time that is not marked as UTC counts as local.</summary>
public static class DateTimeExtensions
{
    public static long ToUnixTimestamp(this DateTime time) => Offset(time).ToUnixTimeSeconds();

    /// <summary>Whole seconds, although the type could hold fractions.</summary>
    public static double ToDoubleUnixTimestamp(this DateTime time) => time.ToUnixTimestamp();

    public static long ToUnixTimestampMilliseconds(this DateTime time) => Offset(time).ToUnixTimeMilliseconds();

    public static DateTime FromUnixTimestamp(this long seconds) => DateTimeOffset.FromUnixTimeSeconds(seconds).UtcDateTime;
    public static DateTime AsUnixTime(this long seconds) => seconds.FromUnixTimestamp();
    public static DateTime FromUnixTimestamp(this double seconds) => DateTime.UnixEpoch.AddTicks((long)(seconds * TimeSpan.TicksPerSecond));
    public static DateTime FromUnixTimestampMilliseconds(this long milliseconds) => DateTimeOffset.FromUnixTimeMilliseconds(milliseconds).UtcDateTime;

    static DateTimeOffset Offset(DateTime time) => new(time.ToUniversalTime());
}
