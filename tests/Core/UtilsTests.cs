/*
 * Checks small helpers that share no state: time stamps, number and path texts, arithmetic on
 * dictionaries, JSON serialization and token access. Each test calls them directly and compares
 * the results, mostly at the edges where two plausible rules would differ.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Serialization;
using Quillfen.Stratum.Utils;

namespace Tests;

public class UtilsTests
{
    [Fact]
    public void Unix_time_rounds_down()
    {
        var epoch = DateTime.UnixEpoch;
        // Half a second before the epoch gives -1, where cutting off the fraction would give 0.
        Assert.Equal(-1, epoch.AddSeconds(-.5).ToUnixTimestamp());
        Assert.Equal(1, epoch.AddSeconds(1.9).ToDoubleUnixTimestamp());
        Assert.Equal(1900, epoch.AddSeconds(1.9).ToUnixTimestampMilliseconds());
        Assert.Equal(epoch.AddSeconds(1.5), 1.5.FromUnixTimestamp());
        // A time of unspecified kind is taken as local, so the trip through local time comes back
        // to 5.
        Assert.Equal(5, DateTime.SpecifyKind(5L.FromUnixTimestamp().ToLocalTime(), DateTimeKind.Unspecified).ToUnixTimestamp());
    }

    /// <summary>
    /// Digits are parted in threes from the right, and the sign does not count as one.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(-1000, "-1 000")]
    [InlineData(1234567, "1 234 567")]
    public void Long_numbers_are_grouped(int number, string text) => Assert.Equal(text, number.ToPrettyString());

    /// <summary>
    /// A separator that is already there is kept, even a backslash, and an empty left side adds
    /// none.
    /// </summary>
    [Theory]
    [InlineData("data", "f", "data/f")]
    [InlineData("data\\", "f", "data\\f")]
    [InlineData("", "f", "f")]
    public void Paths_are_joined(string left, string right, string path) => Assert.Equal(path, FileUtility.appendToPath(left, right));

    /// <summary>
    /// The start may end in a slash or not. A path that does not begin with it comes back
    /// unchanged.
    /// </summary>
    [Theory]
    [InlineData("a/b/c", "a/b", "c")]
    [InlineData("a/b/c", "a/b/", "c")]
    [InlineData("a/b/c", "x", "a/b/c")]
    public void Paths_are_cut(string path, string start, string rest) => Assert.Equal(rest, FileUtility.pathRelativeTo(path, start));

    [Fact]
    public void Path_texts_follow_their_rules()
    {
        Assert.Equal("a/b/c", PathUtils.Normalize("a\\\\b////c"));
        Assert.Equal("dir.txt", PathUtils.ReplaceExtension("dir.old/file", "..txt"));
        // The base comes first here, whereas pathRelativeTo takes it second.
        Assert.Equal("c/d", PathUtils.MakeRelative("/a/b", "/a/b/c/d"));
        Assert.Equal("/a/b/c", PathUtils.MakeFull("/a/b", "c"));
    }

    [Fact]
    public void Tables_are_calculated_with()
    {
        Dictionary<string, int> sum = new() { ["a"] = 1 };
        // Values of shared keys are added, 1 + 2 = 3, and the missing "b" is taken over.
        sum.AddValues(new Dictionary<string, int> { ["a"] = 2, ["b"] = 3 });
        Assert.Equal("[('a', '3'), ('b', '3')]", sum.ToPrettyString());
        // "a" becomes 3 - 3 = 0 and is removed. "c" is missing, so it starts from the given 5 and
        // ends at 4. Without such a start value a missing key throws, as shown below.
        sum.SubtractValues(new Dictionary<string, int> { ["a"] = 3, ["c"] = 1 }, 5, removeKeyIfZero: true);
        Assert.True(sum.EqualValues(new Dictionary<string, int> { ["b"] = 3, ["c"] = 4 }));
        Assert.Throws<KeyNotFoundException>(() => sum.SubtractValues(new Dictionary<string, int> { ["d"] = 1 }));
        Dictionary<string, float> close = new() { ["a"] = 1 };
        // A difference of .05 is within the tolerance of .1.
        Assert.True(close.EqualValues(new Dictionary<string, float> { ["a"] = 1.05f }, .1f));
    }

    [Fact]
    public void A_broken_text_is_reported_with_the_wanted_type()
    {
        var serializer = new TallisJsonSerializer(prettyFormatting: false);
        Assert.Equal("""{"a":1}""", serializer.SerializeString(JObject.Parse("""{ "a": 1 }""")));
        // The message quotes the text and names the type as it is written in C#; the inner
        // exception keeps the cause.
        var error = Assert.Throws<SerializationException>(() => serializer.Deserialize<Dictionary<string, int>>("{broken"u8.ToArray()));
        Assert.Equal("Failed to deserialize {broken to object of type Dictionary<string, int>", error.Message);
        Assert.NotNull(error.InnerException);
    }

    [Fact]
    public void Tokens_have_defaults()
    {
        var token = JToken.Parse("""{ "a": null, "b": [], "c": " ", "d": { "e": 5 } }""");
        // A JSON null and a missing key both count as null. A text of one blank does not count as
        // empty.
        Assert.True(token["a"].IsNull() && token["x"].IsNull() && token["b"].IsNullOrEmpty() && !token["c"].IsNullOrEmpty());
        // The key is a path into nested objects, and a path that leads nowhere gives the default.
        Assert.Equal(5, token.ValueOrDefault("d.e", 3));
        Assert.Equal(3, token.ValueOrDefault("x.e", 3));
    }
}
