using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Common;

// Compares JSON and names each difference.
public static partial class Tools
{
    public static bool JSONDeepEquals(JToken? a, JToken? b) => JToken.DeepEquals(a, b);

    /// <param name="strict">Otherwise a number equals its text.</param>
    public static bool DeepEquals(JToken one, JToken two, bool strict)
    {
        if (JToken.DeepEquals(one, two)) return true;
        return !strict && one is JValue && two is JValue && ((string?)one == (string?)two || IsNumber(one, two) || IsNumber(two, one));
    }

    public static bool JSONDeepCompareObjects<T>(T? source, T? target, out string error)
    {
        error = "";
        if (source == null || target == null) return source == null && target == null;
        return source.Equals(target) || JSONDeepCompare(JToken.FromObject(source), JToken.FromObject(target), out error, strict: true);
    }

    /// <param name="error">A line for each difference.</param>
    public static bool JSONDeepCompare(JToken? source, JToken? target, out string error, bool strict)
    {
        error = Differences(source, target, null, strict);
        return error.Length == 0;
    }

    /// <param name="arrayName">What the report calls the array.</param>
    public static bool JSONDeepCompare(JArray? source, JArray? target, out string error, string? arrayName, bool strict)
    {
        error = (source, target) switch
        {
            (null, null) => "",
            (null, _) => "Source array is null, but target is not",
            (_, null) => "Target array is null, but source is not",
            _ => Differences(source, target, arrayName, strict),
        };
        return error.Length == 0;
    }

    static bool IsNumber(JToken number, JToken text) =>
        number.Type == JTokenType.Float && text.Type == JTokenType.String
        && float.TryParse((string?)text, NumberStyles.Any, CultureInfo.InvariantCulture, out float parsed) && Math.Abs((float)number - parsed) < 1e-7;

    static string Differences(JToken? source, JToken? target, string? name, bool strict)
    {
        switch (source, target)
        {
            case (null, null): return "";
            case (null, _): return "Source is null, but target is not";
            case (_, null): return "Target is null, but source is not";
            case (JObject expected, JObject actual): return Differences(expected, actual, strict);
            case (JArray expected, JArray actual): return Differences(expected, actual, name, strict);
            default:
                const string problem = "Current objects' types are not supported by compare method";
                Log.Error(problem);
                return problem;
        }
    }

    static string Differences(JObject expected, JObject actual, bool strict)
    {
        string report = string.Concat(expected.Properties().Select(member => Difference(member.Name, member.Value, actual[member.Name], strict)));
        string[] unknown = [.. actual.Properties().Select(member => member.Name).Where(name => !expected.ContainsKey(name))];
        return unknown.Length == 0 ? report : $"{report}The following keys are not present in the source:\n{string.Join(", ", unknown)}\n";
    }

    static string Difference(string name, JToken expected, JToken? actual, bool strict) => (expected, actual) switch
    {
        (JContainer, null) => $"Key {name} not found\n",
        (_, null) => $"Value not found for a key {name}\n",
        (JObject, not JObject) => $"Key {name} is not an object in target\n",
        (JArray, not JArray) => $"Value with key {name} should be of type {expected.Type}, but it is {actual.Type} instead\n",
        (JContainer, _) => Differences(expected, actual, name, strict),
        _ => DeepEquals(expected, actual, strict) ? "" : $"Key {name}: {expected.Type} {expected} != {actual.Type} {actual}\n",
    };

    static string Differences(JArray source, JArray target, string? name, bool strict) =>
        source.Count != target.Count ? $"Target array's count = {target.Count}, but source array's = {source.Count}'"
        : string.Concat(source.Zip(target).Select((pair, index) =>
            pair.First is JContainer ? Differences(pair.First, pair.Second, null, strict)
            : DeepEquals(pair.First, pair.Second, strict) ? ""
            : $"{(name.IsNullOrEmpty() ? $"Index {index}" : $"Key {name}[{index}]")}: {pair.First} != {pair.Second}\n"));
}
