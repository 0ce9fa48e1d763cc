using Engine;

namespace Quillfen.Kinlay.Common;

/// <summary>Keys and tokens, each in a file that only the player can read. Never log one.</summary>
public sealed class Credentials(PlayerFolder folder, Preferences preferences) : IDefaultBindGlobal
{
    public bool Has(string key) => Get(key) != null;

    /// <summary>Null for none and for an empty one. What an earlier version has left in the preferences moves here.</summary>
    public string? Get(string key)
    {
        string? value = folder.Load(FileOf(key), text => text);
        if (preferences.Has(key))
        {
            value ??= preferences.GetText(key);
            Set(key, value);
        }
        return string.IsNullOrEmpty(value) ? null : value;
    }

    /// <summary>A full disk keeps nobody out: the player is only asked again at the next start.</summary>
    public void Set(string key, string value)
    {
        try
        {
            folder.WriteText(FileOf(key), value);
            DeleteFromPreferences(key);
        }
        catch (IOException error)
        {
            Log.Warning($"{key} cannot be saved: {error.Message}");
        }
    }

    public void Delete(string key)
    {
        try
        {
            folder.Delete(FileOf(key));
        }
        catch (IOException error)
        {
            Log.Warning($"{key} stays: {error.Message}");
        }
        DeleteFromPreferences(key);
    }

    void DeleteFromPreferences(string key)
    {
        if (!preferences.Has(key)) return;
        preferences.Delete(key);
        preferences.Save();
    }

    static string FileOf(string key) => "credentials/" + key;
}
