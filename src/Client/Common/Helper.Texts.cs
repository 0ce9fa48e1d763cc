/*
 * Formats durations, timers and card labels for display. Both duration formats let FindTimeUnit
 * choose the largest unit that fits and take its length and text key from timeUnits.
 */
using Halden.Data.Cards;
using Halden.Services.Localization;

namespace Halden.Common;

public static partial class Helper
{
    /// <summary>
    /// Must run from the longest unit to the shortest: FindTimeUnit takes the first that fits, and
    /// the two-unit format takes the entry after it as its second part.
    /// </summary>
    static readonly (int Seconds, string Key)[] timeUnits = [(86400, "day_short"), (3600, "hour_short"), (60, "minute_short"), (1, "second_short")];

    /// <summary>Two units of a duration, as "3h 12m".</summary>
    public static string GetTimeLocalizedFormat(float time, LocalizationService localizationService)
    {
        int unit = FindTimeUnit(time);
        // Whole milliseconds keep the divisions exact. For 11520 seconds the unit is the hour:
        // 11520000 / 3600000 gives 3, and the remaining 720000 / 60000 gives 12.
        long milliseconds = (long)Math.Round(time * 1000d), first = timeUnits[unit].Seconds * 1000L;
        string Part(long amount, int unit) => amount + localizationService.LocalizedOrKey(timeUnits[unit].Key);
        return unit == timeUnits.Length - 1
            ? Part(milliseconds / 1000 % 60, unit)
            : $"{Part(milliseconds / first, unit)} {Part(milliseconds % first / (timeUnits[unit + 1].Seconds * 1000L), unit + 1)}";
    }

    /// <summary>One unit of a duration, rounded up, as "4h".</summary>
    public static string GetShortTimeLocalizedFormat(float time, LocalizationService localizationService)
    {
        var (seconds, key) = timeUnits[FindTimeUnit(time)];
        // Rounding to milliseconds first keeps float noise from adding a unit: 3.0001 seconds
        // stays 3, while 10801 seconds, just over three hours, becomes 4.
        return (long)Math.Ceiling(Math.Round(time * 1000d) / 1000 / seconds) + localizationService.LocalizedOrKey(key);
    }

    /// <summary>Minutes and seconds, as "03:12".</summary>
    public static string FormatTimer(int seconds) => $"{seconds / 60:00}:{seconds % 60:00}";

    public static string FormatCardTitle(LocalizationService localizationService, ICard? model) =>
        model == null ? "" : localizationService.LocalizedOrKey($"card_{model.Id}_name");

    public static string FormatCardLevel(LocalizationService localizationService, int level) => localizationService.Localize("card_level", level);

    /// <summary>
    /// Below one second, zero and negative times included, no unit matches and seconds are used.
    /// </summary>
    static int FindTimeUnit(float time) => Array.FindIndex(timeUnits, unit => time >= unit.Seconds) is var found and >= 0 ? found : timeUnits.Length - 1;
}
