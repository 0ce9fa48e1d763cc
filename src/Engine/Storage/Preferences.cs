using System.Text.Json;
using System.Text.Json.Nodes;

namespace Engine;

/// <summary>Numbers and texts that the game remembers between its starts. Changes reach the disk by Save, at the latest when the game ends.</summary>
public sealed class Preferences : IDisposable
{
    const string file = "preferences.json";
    readonly PlayerFolder folder;
    readonly JsonObject values;
    bool changed;

    public Preferences(PlayerFolder folder)
    {
        this.folder = folder;
        values = Load();
    }

    public bool Has(string key) => values.ContainsKey(key);

    public int GetInt(string key, int missing = 0) => values[key] is JsonValue value && value.TryGetValue(out int number) ? number : missing;

    public string GetText(string key, string missing = "") => values[key] is JsonValue value && value.TryGetValue(out string? text) ? text : missing;

    public void Set(string key, int number) => Change(() => values[key] = number);

    public void Set(string key, string text) => Change(() => values[key] = text);

    public void Delete(string key) => Change(() => values.Remove(key));

    public void DeleteAll() => Change(values.Clear);

    /// <summary>What a full disk refuses is reported, holds until the game ends and is written when there is room again.</summary>
    public void Save()
    {
        if (!changed) return;
        try
        {
            folder.WriteText(file, values.ToJsonString());
            changed = false;
        }
        catch (IOException error)
        {
            Loop.Current.Report(error);
        }
    }

    public void Dispose() => Save();

    void Change(Action change)
    {
        change();
        changed = true;
    }

    /// <summary>A file that somebody has damaged must not keep the player out.</summary>
    JsonObject Load()
    {
        try
        {
            return JsonNode.Parse(folder.ReadText(file) ?? "{}") as JsonObject ?? [];
        }
        catch (JsonException error)
        {
            Loop.Current.Report(error);
            return [];
        }
    }
}
