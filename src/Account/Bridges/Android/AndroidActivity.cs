using System.Globalization;

namespace Quillfen.Kinlay.Engine.Android;

/// <summary>Stands in for what a phone tells of itself: the system's locales, and the game as its only installed package.</summary>
public sealed class AndroidActivity
{
    public const string PackageName = "example.brindle";

    public int ApiLevel { get; init; } = 34;
    public IReadOnlyList<AndroidLocale> Locales { get; init; } = [AndroidLocale.Of(CultureInfo.InstalledUICulture)];
    public IReadOnlyList<string> InstalledPackages { get; } = [PackageName];
    public AndroidActivity ApplicationContext => this;
}

/// <param name="Country">Empty for a language alone.</param>
public sealed record AndroidLocale(string Language, string Country)
{
    public static AndroidLocale Of(CultureInfo culture)
    {
        string[] parts = culture.Name.Split('-');
        return new(parts[0], parts.Length > 1 && !culture.IsNeutralCulture ? parts[^1] : "");
    }
}
