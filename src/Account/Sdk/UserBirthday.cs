/*
 * Keeps a date of birth as three parts and converts it from and to a single number, without
 * checking the parts against the calendar.
 */
using System.Globalization;

namespace Quillfen.Kinlay.Sdk;

/// <summary>A date of birth; as a number year × 10000 + month × 100 + day.</summary>
public sealed class UserBirthday(int day, int month, int year)
{
    /// <summary>
    /// 19900214 gives day 14, month 2 and year 1990; null counts as 0.
    /// </summary>
    public UserBirthday(int? value) : this((value ?? 0) % 100, (value ?? 0) / 100 % 100, (value ?? 0) / 10000) { }

    public int Year { get; } = year;
    public int Month { get; } = month;
    public int Day { get; } = day;

    public static explicit operator UserBirthday(string text) => new(int.Parse(text, CultureInfo.InvariantCulture));
    public static explicit operator UserBirthday(long value) => new((int)value);

    public int ToInt() => Day + Month * 100 + Year * 10000;
    public override string ToString() => $"{Year}{Month}{Day}";
}
