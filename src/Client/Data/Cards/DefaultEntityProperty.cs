using System.Globalization;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Data.Cards;

/// <summary>A value of the card, the same at all levels or with a number for each; the index is the level.</summary>
public sealed class DefaultEntityProperty : EntityProperty, ICustomData
{
    const int noDifference = -2;

    [DataName("is_sub_property")] readonly bool isSubProperty = false;
    string? text;
    [DataName("value", Ignore = true)] float[]? levels;
    [DataName("second_values", Ignore = true)] float[] seconds = [];

    [DataName("title")] public string Title { get; init; } = "";
    [DataName("icon")] public string? Icon { get; init; }
    /// <summary>Text keys of what stands around the value.</summary>
    [DataName("prefix")] public string? Prefix { get; init; }
    [DataName("suffix")] public string? Suffix { get; init; }

    public override EntityPropertyTypeEnum PropertyType => EntityPropertyTypeEnum.Property;
    public override bool IsSubProperty => isSubProperty;

    public override string? GetValue(int level) => Has(level) ? levels![level].ToString(CultureInfo.InvariantCulture) : text;

    /// <summary>How much an upgrade changes the value; -2 where there is nothing to compare.</summary>
    public float GetValueDiff(int oldLevel, int newLevel) => Has(oldLevel) && Has(newLevel) ? levels![newLevel] - levels[oldLevel] : noDifference;

    /// <summary>The second number of the line; 0 when it has none.</summary>
    public float GetNumberValue(int level) => seconds.ElementAtOrDefault(level);
    public float GetNumberValueDiff(int oldLevel, int newLevel) => oldLevel >= 0 && newLevel < seconds.Length ? seconds[newLevel] - seconds[oldLevel] : 0;

    /// <summary>None for a value without an icon.</summary>
    public async Task<Sprite?> GetIcon(CancellationToken token) => string.IsNullOrEmpty(Icon) ? null : await Assetry.LoadAssetAsync<Sprite>(Icon, token);

    public void Parse(DataParser parser, JToken token)
    {
        var value = token["value"] ?? throw new JsonException("Wrong value in property" + Title);
        if (value is JArray) levels = parser.ParseData<float[]>(value);
        else text = (string?)value;
        if (token["second_values"] is { } second) seconds = parser.ParseData<float[]>(second)!;
    }

    bool Has(int level) => levels is not null && level >= 0 && level < levels.Length;
}
