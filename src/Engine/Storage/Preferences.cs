using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Engine;

/// <summary>Numbers and texts that the game remembers between its starts. Changes reach the disk at the end of their frame, or by Save.</summary>
public sealed class Preferences : ILateTickable, IDisposable
{
    const string file = "preferences.json";
    readonly PlayerFolder folder;
    readonly JObject values;
    bool isUnsaved, hasChangedInFrame;

    public Preferences(PlayerFolder folder)
    {
        this.folder = folder;
        // One that somebody has damaged must not keep the player out.
        values = folder.Load(file, text => (JObject)DataParser.ParseJson(text)) ?? [];
    }

    public bool Has(string key) => values.ContainsKey(key);

    public int GetInt(string key, int missing = 0) =>
        values[key] is JValue { Value: long number and >= int.MinValue and <= int.MaxValue } ? (int)number : missing;

    public string GetText(string key, string missing = "") => values[key] is JValue { Value: string text } ? text : missing;

    public void Set(string key, int number) => Set(key, new JValue(number));

    public void Set(string key, string text) => Set(key, new JValue(text));

    public void Delete(string key) => Change(() => values.Remove(key));

    public void DeleteAll() => Change(values.RemoveAll);

    /// <summary>What a full disk refuses is reported, holds until the game ends and is written when there is room again.</summary>
    public void Save()
    {
        hasChangedInFrame = false;
        if (!isUnsaved) return;
        try
        {
            folder.WriteText(file, values.ToString(Formatting.None));
            isUnsaved = false;
        }
        catch (IOException error)
        {
            Loop.Current.Report(error);
        }
    }

    public void LateTick()
    {
        if (hasChangedInFrame) Save();
    }

    public void Dispose() => Save();

    void Set(string key, JValue value)
    {
        if (!value.Equals(values[key] as JValue)) Change(() => values[key] = value);
    }

    void Change(Action change)
    {
        change();
        isUnsaved = true;
        hasChangedInFrame = true;
    }
}
