using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Engine.Android;

namespace Quillfen.Kinlay.Locales;

public sealed class AndroidNamesGetter(AndroidActivity? activity = null) : IPlatformCultureNamesGetter
{
    /// <summary>Older systems know one locale only.</summary>
    public const int MinNewApiLevel = 24;

    readonly AndroidActivity activity = activity ?? KinlayEngineUtils.GetEngineActivity();

    public bool CheckPlatformSupport(Platform platform) => platform == Platform.ANDROID;

    public IEnumerable<string> GetCulturesNames() =>
        (activity.ApiLevel >= MinNewApiLevel ? activity.Locales : activity.Locales.Take(1)).Select(GetCultureFromLocal);

    public static string GetCultureFromLocal(AndroidLocale locale) =>
        locale.Country.Length == 0 ? locale.Language : $"{locale.Language}-{locale.Country}";
}
