using System.Globalization;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Modules;

/// <summary>A number that grows with the card's level: the index is the level, the last entry holds beyond the end.</summary>
public sealed class LevelData : IData, ICustomData
{
    const int lastLevel = 1000;

    float[] levels = [];
    float? overridedValue;

    public LevelData() { }
    public LevelData(float value) => levels = [value];

    public static implicit operator LevelData(float value) => new(value);

    public float GetValue(int level) =>
        overridedValue ?? (levels.Length == 0 ? 0 : levels[Math.Clamp(level, 0, levels.Length - 1)]);

    /// <summary>From now on every level has this value.</summary>
    public void Override(float value) => overridedValue = value;
    public void ResetOverride() => overridedValue = null;

    /// <summary>A copy without the override, so that one unit's change leaves the others of its card alone.</summary>
    public LevelData Copy() => new() { levels = levels };

    public void Parse(DataParser parser, JToken token)
    {
        switch (token)
        {
            case { Type: JTokenType.Integer or JTokenType.Float }:
                levels = [(float)token];
                break;
            case JArray list:
                levels = [.. list.Select(value => (float)value)];
                break;
            case JObject known:
                Interpolate(ReadLevels(known));
                break;
            default:
                throw new NotImplementedException($"Unknown token type {token.Type}\n{token}");
        }
    }

    static SortedDictionary<int, float> ReadLevels(JObject known)
    {
        var values = new SortedDictionary<int, float>();
        foreach (var (key, value) in known)
            if (!int.TryParse(key, NumberStyles.Integer, CultureInfo.InvariantCulture, out int level) || level > lastLevel)
                EngineConsole.LogError($"Incorrect level '{key}'");
            else if (value is null or { Type: JTokenType.Null })
                EngineConsole.LogError($"Level {level} has a null value");
            else
                values.Add(level, (float)value);
        return values;
    }

    /// <summary>Key 1 fills entry 0; levels between two known ones lie on the line between them.</summary>
    void Interpolate(SortedDictionary<int, float> known)
    {
        int count = known.Keys.LastOrDefault();
        if (count <= 0) return;
        levels = new float[count];
        (int Level, float Value) below = default;
        for (int level = 1; level <= count; level++)
            if (known.TryGetValue(level, out float value))
            {
                levels[level - 1] = value;
                below = (level, value);
            }
            else if (below.Level == 0)
                EngineConsole.LogError($"Failed to interpolate value for level {level}");
            else
            {
                var above = known.First(entry => entry.Key > level);
                levels[level - 1] = below.Value + (above.Value - below.Value) * ((level - below.Level) / (float)(above.Key - below.Level));
            }
    }
}
