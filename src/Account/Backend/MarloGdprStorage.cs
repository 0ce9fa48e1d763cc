/*
 * Remembers whether the player has accepted, and for which application or project account consent
 * is needed. MarloGdprStorage keeps the answers as one JSON list in the preferences, and reads and
 * rewrites that whole list for each change; DefaultMarloGdprStorage keeps them in a dictionary in
 * memory. Both build a key from the question, leaving the parts that belong to the other kind of
 * question at 0 or null. A missing key gives null, which makes MarloGdprHelper ask the service.
 */
using Engine;
using Newtonsoft.Json;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Backend;

/// <summary>Keeps what is known about the player's consent.</summary>
public interface IMarloGdprStorage
{
    bool IsGdprAccepted { get; set; }
    /// <summary>Null when nobody has asked yet.</summary>
    bool? IsGdprEnabled(bool isDev, string appId);
    bool? IsGdprEnabled(int projectId, ProviderType providerType, string? clientType, bool isDev);
    void SetGdprEnabled(bool isDev, string appId, bool value);
    void SetGdprEnabled(int projectId, ProviderType providerType, string? clientType, bool isDev, bool value);
    void ClearCache();
}

/// <inheritdoc cref="IMarloGdprStorage"/>
public sealed class MarloGdprStorage(Preferences preferences) : IMarloGdprStorage, IDefaultBindGlobal
{
    public const string ACCEPTED_PLAYER_PREF_KEY = "MarloGdprAccepted", ENABLED_PLAYER_PREF_KEY = "MarloGdprEnabled";

    public bool IsGdprAccepted
    {
        // Any number other than 1 reads as not accepted.
        get => preferences.GetInt(ACCEPTED_PLAYER_PREF_KEY) == 1;
        set
        {
            preferences.Set(ACCEPTED_PLAYER_PREF_KEY, value ? 1 : 0);
            preferences.Save();
        }
    }

    public bool? IsGdprEnabled(bool isDev, string appId) => Find(new(isDev, appId));
    public bool? IsGdprEnabled(int projectId, ProviderType providerType, string? clientType, bool isDev) =>
        Find(new(isDev, null, projectId, providerType, clientType));
    public void SetGdprEnabled(bool isDev, string appId, bool value) => Store(new(isDev, appId), value);
    public void SetGdprEnabled(int projectId, ProviderType providerType, string? clientType, bool isDev, bool value) =>
        Store(new(isDev, null, projectId, providerType, clientType), value);

    public void ClearCache()
    {
        preferences.Delete(ENABLED_PLAYER_PREF_KEY);
        preferences.Delete(ACCEPTED_PLAYER_PREF_KEY);
        preferences.Save();
    }

    /// <summary>
    /// The answer is part of the record, so it is set to false on a copy before comparing by value,
    /// as questions carry false too. A stored (IsDev false, project 7, Value true) thus matches the
    /// question (IsDev false, project 7, Value false) and yields true. With no match the result is
    /// null, not false.
    /// </summary>
    bool? Find(GdprPreference question) => Load().Find(answer => answer with { Value = false } == question)?.Value;

    void Store(GdprPreference question, bool value)
    {
        var answers = Load();
        // Older answers to the same question go first, so that Find, which takes the first match,
        // cannot return an outdated one.
        answers.RemoveAll(answer => answer with { Value = false } == question);
        answers.Add(question with { Value = value });
        preferences.Set(ENABLED_PLAYER_PREF_KEY, MarloHelper.Serialize(answers));
        preferences.Save();
    }

    /// <summary>Damaged answers are asked for again.</summary>
    List<GdprPreference> Load()
    {
        try
        {
            // No stored list counts as an empty one, and null entries inside a list are dropped,
            // because Find and Store read members of each entry.
            var answers = MarloHelper.Deserialize<GdprPreference?[]>(preferences.GetText(ENABLED_PLAYER_PREF_KEY)) ?? [];
            return [.. answers.OfType<GdprPreference>()];
        }
        catch (JsonException)
        {
            // After this, the next Store replaces the damaged text with a list that holds its new
            // answer alone.
            return [];
        }
    }

    /// <summary>Whether consent is needed, for an application or for a project's kind of account.</summary>
    sealed record GdprPreference(
        bool IsDev, string? AppId,
        int ProjectId = 0, ProviderType? ProviderType = null, string? ClientType = null, bool Value = false);
}

/// <summary>Keeps it as long as the program runs.</summary>
public sealed class DefaultMarloGdprStorage : IMarloGdprStorage
{
    /// <summary>
    /// The tuple holds the same five parts in the same order as GdprPreference without its Value,
    /// so assigning by key replaces an earlier answer.
    /// </summary>
    readonly Dictionary<(bool, string?, int, ProviderType?, string?), bool> answers = [];

    public bool IsGdprAccepted { get; set; }

    public bool? IsGdprEnabled(bool isDev, string appId) => Find((isDev, appId, 0, null, null));
    public bool? IsGdprEnabled(int projectId, ProviderType providerType, string? clientType, bool isDev) =>
        Find((isDev, null, projectId, providerType, clientType));
    public void SetGdprEnabled(bool isDev, string appId, bool value) => answers[(isDev, appId, 0, null, null)] = value;
    public void SetGdprEnabled(int projectId, ProviderType providerType, string? clientType, bool isDev, bool value) =>
        answers[(isDev, null, projectId, providerType, clientType)] = value;

    public void ClearCache()
    {
        answers.Clear();
        IsGdprAccepted = false;
    }

    bool? Find((bool, string?, int, ProviderType?, string?) question) => answers.TryGetValue(question, out bool answer) ? answer : null;
}
