namespace Quillfen.Kinlay.Backend;

/// <summary>An optional component that knows the catalogue's texts.</summary>
public interface IMarloLocalizationManager
{
    string Make(string dictionaryName, string key, params object[] values);
    bool Has(string key);
    bool Has(string dictionaryName, string key);
}

/// <summary>The catalogue's texts, or their keys while nobody knows them.</summary>
static class Localization
{
    public const string ClientDictionary = "tavor-client";

    static IMarloLocalizationManager? Manager => MarloExternalComponentsHelper.Get<IMarloLocalizationManager>();

    /// <param name="structure">The name of a dictionary and a key in it.</param>
    public static string Make(string[] structure, params object[] values) =>
        Manager?.Make(structure[0], structure[1], values) ?? $"{structure[0]}:{structure[1]}";

    public static string? Find(string dictionaryName, string key, params object[] values) =>
        Manager is { } manager && manager.Has(dictionaryName, key) ? manager.Make(dictionaryName, key, values) : null;
}
