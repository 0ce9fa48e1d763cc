using System.Globalization;
using System.Text.RegularExpressions;
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data.Sync;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Services.Localization;

/// <summary>
/// Turns keys into texts of the player's language. What has no text there is shown in English, what has none at all as
/// its key. The texts that ship with the game serve from the first frame; those of the data files replace them.
/// </summary>
public sealed partial class LocalizationService : IService, IInitializable
{
    const string bakedTable = "l10n", tag = Constants.staticFilesL10NTag;
    const string localePath = "client.{0}.loc", defaultLocale = "en-US";
    static readonly string[] allowed = [defaultLocale, "ru-RU"];

    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly StaticFileController staticFileController = null!;

    readonly Dictionary<string, Dictionary<string, string>> locales = [];

    /// <summary>Texts that are shown already may read otherwise now.</summary>
    public event Action? Changed;

    /// <summary>As "ru-RU".</summary>
    public string CurrentLocale { get; private set; } = NameOf(Locale.OfSystem);

    string ChosenLocale => allowed.FirstOrDefault(locale => locale == NameOf(preferences.GetText(Locale.PreferenceKey)), Locale.OfSystem);

    public void Initialize()
    {
        CurrentLocale = NameOf(ChosenLocale);
        if (Assetry.LoadAssetSync<string>(bakedTable) is not { } baked)
        {
            EngineConsole.LogError("Baked l10n not found");
            return;
        }
        foreach (var (locale, texts) in (JObject)DataParser.ParseJson(baked))
            foreach (var (key, text) in (JObject)texts!) TableOf(locale)[key] = (string)text!;
    }

    public async Task LoadService(CancellationToken token)
    {
        await SetLocale(ChosenLocale, token);
        EngineConsole.Log("Localization loaded: " + CurrentLocale);
    }

    /// <summary>The player prefers a language to that of his system.</summary>
    public Task ChooseLocale(string locale, CancellationToken token)
    {
        preferences.Set(Locale.PreferenceKey, NameOf(locale));
        preferences.Save();
        return SetLocale(locale, token);
    }

    /// <param name="locale">As "ru_RU".</param>
    /// <param name="forceLocal">Only goes into the log: the files are always read from this machine.</param>
    /// <param name="fireEvent">Changes nothing: a new language is announced by no event.</param>
    public async Task SetLocale(string locale, CancellationToken token, bool forceLocal = false, bool fireEvent = true)
    {
        string culture = NameOf(locale);
        EngineConsole.Log("culture " + culture);
        if (!allowed.Contains(culture)) throw new ArgumentException($"Locale {culture} is not allowed");
        CurrentLocale = culture;
        EngineConsole.Log("currentLocale " + culture);
        await Update(token, forceLocal);
    }

    /// <summary>Reads the texts of the data files again.</summary>
    public async Task Update(CancellationToken token, bool forceLocal = false)
    {
        EngineConsole.Log($"Updated localization (forceLocal {forceLocal}): {CurrentLocale}");
        await LoadLocales(defaultLocale, token);
        if (CurrentLocale != defaultLocale) await LoadLocales(CurrentLocale, token);
        Changed?.Invoke();
    }

    /// <summary>Reads one language's data file over the texts that are there.</summary>
    public async Task LoadLocales(string localeToLoad, CancellationToken token)
    {
        string file = string.Format(localePath, localeToLoad.Replace('-', '_'));
        var texts = await staticFileController.ParseLocalFile(tag, file, text => (JObject)DataParser.ParseJson(text), token);
        var table = TableOf(NameOf(localeToLoad));
        foreach (var (key, value) in texts)
            if ((string?)value is { } text) table[key] = text.Replace("\\n", "\n");
    }

    public bool TryLocalize(string key, out string result) => TryLocalize(CurrentLocale, key, out result);

    /// <summary>An empty text counts as none, and is not looked for in English either.</summary>
    public bool TryLocalize(string locale, string key, out string result)
    {
        result = key;
        if (string.IsNullOrEmpty(key)) return false;
        if (!locales.TryGetValue(NameOf(locale), out var texts) || !texts.TryGetValue(key, out string? text))
            return locale != defaultLocale && TryLocalize(defaultLocale, key, out result);
        if (text != "") result = text;
        return text != "";
    }

    public string InnerGetLocalizedString(string key)
    {
        TryLocalize(key, out string text);
        return text;
    }

    /// <param name="isNested">The text may hold others, as "{loc:coins}". Only its own references are looked for, in their order.</param>
    public string LocalizedOrKey(string key, bool isNested = false)
    {
        string text = InnerGetLocalizedString(key);
        if (!isNested) return text;
        return Reference.Matches(text).Aggregate(text, (filled, found) => filled.Replace(found.Value, InnerGetLocalizedString(found.Groups[1].Value)));
    }

    /// <summary>The key is made of parts, as "shop/title".</summary>
    public string LocalizedOrKey(IEnumerable<string> keyParts) => LocalizedOrKey(string.Join('/', keyParts));

    /// <summary>Each text in turn fills the place "{0}" that the one before has brought.</summary>
    public string LocalizedOrKey(string key, IEnumerable<string> subKeys) =>
        subKeys.Aggregate(LocalizedOrKey(key), (text, subKey) => string.Format(text, LocalizedOrKey(subKey)));

    /// <summary>Fills the numbered places of a text; a text whose places are wrong is shown as it is.</summary>
    public string Localize(string key, params object?[] args)
    {
        string text = LocalizedOrKey(key);
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, args);
        }
        catch (FormatException)
        {
            EngineConsole.LogError($"The text '{key}' can't take {args.Length} values");
            return text;
        }
    }

    /// <summary>All texts whose keys begin so.</summary>
    public Dictionary<string, string> LocalesByPath(string keyPath) =>
        (locales.GetValueOrDefault(CurrentLocale) ?? locales.GetValueOrDefault(defaultLocale) ?? [])
            .Where(entry => entry.Key.StartsWith(keyPath, StringComparison.Ordinal)).ToDictionary();

    Dictionary<string, string> TableOf(string locale)
    {
        locales.TryAdd(locale, []);
        return locales[locale];
    }

    static string NameOf(string locale) => locale.Replace('_', '-');

    [GeneratedRegex(@"\{loc:(\w*)\}")]
    static partial Regex Reference { get; }
}
