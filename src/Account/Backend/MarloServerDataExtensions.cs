using System.Globalization;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum;

namespace Quillfen.Kinlay.Backend;

public static class MarloServerDataExtensions
{
    public static string GetUrlScheme(this IMarloServerData serverData) => serverData.Secure ? "https" : "http";

    /// <summary>The part of the instance's name before its first "@", else before its first "*".</summary>
    public static string? GetSandbox(this IMarloServerData serverData)
    {
        if (serverData.Instname is not { } name) return null;
        int end = name.IndexOf('@');
        if (end < 0) end = name.IndexOf('*');
        return end < 0 ? name : name[..end];
    }

    public static string? ConvertToMarloEnv(this Platform platform) => platform switch
    {
        Platform.CANVAS => "Canvas",
        Platform.EXTCANVAS => "ExtCanvas",
        Platform.IOS => "IOS",
        Platform.ANDROID => "Android",
        Platform.WINMOBILE => "WinMobile",
        Platform.AMAZONE => "Amazon",
        Platform.DESKTOP => "Desktop",
        _ => null,
    };

    public static string NewbieToString(this MarloUser user) => user.Newbie ? "newbie" : "elder";
    public static CultureInfo? NativeCulture(this L10NData data) => data.NativeLocale.MarloLocaleToCultureInfo();
    public static CultureInfo? DefaultCulture(this L10NData data) => data.DefaultLocale.MarloLocaleToCultureInfo();
    public static CultureInfo? Culture(this L10NData data) => data.Locale.MarloLocaleToCultureInfo();
    public static CultureInfo? Culture(this User user) => user.Locale.MarloLocaleToCultureInfo();
    public static void Deserialize(this MarloUser user, JToken data) => MarloHelper.Populate(data, user);

    public static List<TProduct>? GetProducts<TProduct, TItem>(this PaymentData<TProduct, TItem>? payment)
        where TProduct : IMarloPaymentProduct<TItem> where TItem : MarloPaymentItem =>
        payment?.Products?.Values.ToList();

    /// <summary>
    /// The hard, then the soft currency that the player owns: as his record has them, since that is kept up to date.
    /// What a project's record leaves out is only in what the backend sent.
    /// </summary>
    public static long[] GetCurrenciesForStat(this MarloUser user)
    {
        if (StatData.UserCurrencyMap is not { } map) return [0, 0];
        var record = MarloHelper.SerializeToJObject(user);
        return [Read(map.CurrencyHard), Read(map.CurrencySoft)];

        long Read(string? key) => key == null ? 0 : (long?)record[key] ?? (long?)user.RawInitData?[key] ?? 0;
    }

    public static DateTime NowDateTime(this IMarloServerData serverData) =>
        serverData.Now == 0 ? MainThread.Time.GetLocalNow().DateTime : DateTimeOffset.FromUnixTimeSeconds(serverData.Now).UtcDateTime;

    /// <summary>In whole years; 0 for a birthday that cannot be.</summary>
    public static int GetAge(this User user)
    {
        var today = MarloHelper.Instance?.ServerData?.NowDateTime() ?? MainThread.Time.GetLocalNow().DateTime;
        if (user.Birthday is not { Month: >= 1 and <= 12, Year: >= 1 } birth || birth.Year > today.Year) return 0;
        if (birth.Day < 1 || birth.Day > DateTime.DaysInMonth(birth.Year, birth.Month)) return 0;
        bool hasComeThisYear = (today.Month, today.Day).CompareTo((birth.Month, birth.Day)) >= 0;
        return today.Year - birth.Year - (hasComeThisYear ? 0 : 1);
    }
}
