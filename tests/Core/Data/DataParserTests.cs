/*
 * Describes how DataParser turns JSON into records and back, using small types declared here.
 * Single values that do not fit throw, whereas a bad member inside a record is logged and keeps
 * its default. Logged errors reach the test through the static EngineConsole.Received event, which
 * the constructor joins and Dispose leaves, so that one test does not hear the next.
 */
using System.Numerics;
using Halden.Common;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Tests;

public sealed class DataParserTests : IDisposable
{
    readonly DataParser parser = new();
    readonly List<string> errors = [];

    public DataParserTests() => EngineConsole.Received += Hear;
    public void Dispose() => EngineConsole.Received -= Hear;

    /// <summary>
    /// Keeps the head of an error line, up to the first " {", so that the tests need not repeat the
    /// JSON that follows.
    /// </summary>
    void Hear(string text, string stackTrace, ConsoleLineKind kind)
    {
        if (kind == ConsoleLineKind.Error) errors.Add(text.Split(" {")[0]);
    }

    /// <summary>
    /// Calm has no data name and Angry has one, with a gap between their numbers. This lets the
    /// tests tell apart reading by data name, by member name and by number.
    /// </summary>
    enum Mood
    {
        Calm,
        [DataName("very_angry")] Angry = 2,
    }

    [Flags]
    enum Sides
    {
        [DataName("left")] Left = 1,
        Right = 2,
    }

    /// <summary>
    /// The defaults are not null or zero, so a member that was never set can be told from one that
    /// was set to null.
    /// </summary>
    class Pet : IData
    {
        [DataName("name")] public string? Name = "nobody";
        [DataName("age")] public int Age { get; set; } = 7;
    }

    /// <summary>
    /// Combines both ways of reading: age comes through the inherited member, while Tricks is
    /// ignored there and filled by Parse, from the length of a bare array or of the "tricks" entry.
    /// </summary>
    sealed class Dog : Pet, ICustomData
    {
        [DataName("tricks", Ignore = true)] public int Tricks = -1;

        public void Parse(DataParser parser, JToken token) => Tricks = token is JArray list ? list.Count : token["tricks"]!.Count();
    }

    sealed class Household : IData
    {
        /// <summary>
        /// The slashes make a path: the colour lies in the object door inside the object client.
        /// </summary>
        [DataName("client/door/color")] public Rgba Door = Rgba.White;
        [DataName("pets")] public List<Pet> Pets = [];
        [DataName("cards")] public List<CardId> Cards = [new("mine")];
        [DataName("moods")] public Dictionary<Mood, int> Moods = [];
        [DataName("best")] public Pet? Best = null;
        [DataName("cell")] public Int2 Cell;
        [DataName("owner")] public PlayerId Owner;
    }

    /// <summary>
    /// Halves round to the even number, so 2.5 gives 2 and 3.5 gives 4. An enum is read from its
    /// number, its data name or its member name, and flags are joined with a bar. In eight colour
    /// digits the last two are alpha. Date text must stay the same text, and a comment before the
    /// value is skipped.
    /// </summary>
    public static TheoryData<string, object> Values => new()
    {
        { "2.5", 2 }, { "3.5", 4 }, { "\" 12 \"", 12 }, { "true", 1 }, { "2", true }, { "4000000000", 4000000000u }, { "\"1.5\"", 1.5f },
        { "5", "5" }, { "\"2020-01-01T00:00:00Z\"", "2020-01-01T00:00:00Z" },
        { "2", Mood.Angry }, { "\"2\"", Mood.Angry }, { "\"very_angry\"", Mood.Angry }, { "\"Angry\"", Mood.Angry },
        { "\"left|Right\"", Sides.Left | Sides.Right },
        { "[1, 2.5]", new Vector2(1, 2.5f) }, { "{\"y\": 3}", new Vector3(0, 3, 0) }, { "[1, 2, 3]", new Int3(1, 2, 3) },
        { "[1, 0, 0, 0.5]", new Rgba(1, 0, 0, 0.5f) }, { "\"red\"", new Rgba(1, 0, 0) },
        { "\"#f00\"", new Rgba(1, 0, 0) }, { "\"#0000ff00\"", new Rgba(0, 0, 1, 0) },
        { "12", new EntityId(12) }, { "// The answer\n42", 42 },
    };

    [Theory]
    [MemberData(nameof(Values))]
    public void Each_kind_reads_its_forms(string json, object expected) =>
        Assert.Equal(expected, parser.ParseData(DataParser.ParseJson(json), expected.GetType()));

    /// <summary>
    /// Among the less obvious cases, 3000000000 exceeds the int maximum of 2147483647, a colour
    /// array needs four numbers, and the two dictionary keys are names of the same Mood and so
    /// collide.
    /// </summary>
    [Theory]
    [InlineData("null", typeof(int))]
    [InlineData("null", typeof(CardId))]
    [InlineData("null", typeof(List<int>))]
    [InlineData("\"many\"", typeof(int))]
    [InlineData("3000000000", typeof(int))]
    [InlineData("[1]", typeof(Vector2))]
    [InlineData("[1, 2, 3]", typeof(Rgba))]
    [InlineData("\"reddish\"", typeof(Rgba))]
    [InlineData("\"sad\"", typeof(Mood))]
    [InlineData("\"card|x\"", typeof(CardId))]
    [InlineData("1", typeof(byte))]
    [InlineData("{\"very_angry\": 1, \"Angry\": 2}", typeof(Dictionary<Mood, int>))]
    public void What_does_not_fit_fails(string json, Type kind) =>
        Assert.ThrowsAny<Exception>(() => parser.ParseData(DataParser.ParseJson(json), kind));

    /// <summary>
    /// A null name is a valid value and replaces "nobody", but the age "old" is not a number and
    /// leaves 7. The null card spoils its whole list, so the default "mine" remains and "a|3" is
    /// lost too. The errors name the object that holds the bad member, with the file name at the
    /// head of the path.
    /// </summary>
    [Fact]
    public void A_bad_member_keeps_its_default_and_the_rest_is_read()
    {
        var house = parser.Parse<Household>(DataParser.ParseFile("home.json", """
            {"client": {"door": {"color": "#00ff00"}}, "pets": [{"name": null}, {"age": "old"}], "cards": ["a|3", null], "moods": {"very_angry": 4}, "owner": 9}
            """))!;

        Assert.Equal(new Rgba(0, 1, 0), house.Door);
        Assert.Equal([(null, 7), ("nobody", 7)], house.Pets.Select(pet => (pet.Name, pet.Age)));
        Assert.Equal("mine", house.Cards.Single().Value);
        Assert.Equal(4, house.Moods[Mood.Angry]);
        Assert.Equal(9, house.Owner);
        Assert.Equal(
            [$"Can't set value for age in {typeof(Pet)}\n['home.json'].pets[1]", $"Can't set value for cards in {typeof(Household)}\n['home.json']"], errors);
    }

    /// <summary>
    /// A missing step is passed over and the search goes on in the same object, so "color" is found
    /// at the top or directly in client. When client is the number 5 the path fails, and the door
    /// stays white with a red of 1.
    /// </summary>
    [Theory]
    [InlineData("{\"color\": \"#000\"}", 0)]
    [InlineData("{\"client\": {\"color\": \"#000\"}}", 0)]
    [InlineData("{\"client\": 5, \"color\": \"#000\"}", 1)]
    public void A_path_skips_missing_objects_but_not_other_values(string json, float red) =>
        Assert.Equal(red, parser.Parse<Household>(json)!.Door.R);

    /// <summary>
    /// The type name is trimmed and found without its namespace. The list drops records that fail,
    /// while the array keeps a null in their place, so indexes still match the JSON.
    /// </summary>
    [Fact]
    public void Types_name_the_class_of_a_record()
    {
        const string json = """{"pets": [{"type": " DataParserTests+Dog ", "age": 3, "tricks": [1, 2]}, {"age": 1}, {"type": "Unicorn"}]}""";
        var pets = parser.ParseListWithType<Pet>(JObject.Parse(json), "pets");

        var dog = Assert.IsType<Dog>(Assert.Single(pets));
        Assert.Equal((3, 2), (dog.Age, dog.Tricks));
        // Compared before the array is parsed, because that reads the same bad records.
        Assert.Equal(["Object doesn't have a type\npets[1]", "Type 'Unicorn' not found\npets[2]"], errors);
        Assert.Equal([true, false, false], parser.ParseArrayWithType<Pet>(JObject.Parse(json), "pets").Select(pet => pet is not null));
        Assert.Equal(3, parser.Parse<Dog>("[0, 0, 0]")!.Tricks);
        Assert.Equal(typeof(Dog), parser.GetTypeByString(typeof(Dog).FullName!));
    }

    /// <summary>
    /// The unknown key "sad" costs only its own entry. Angry appears under both of its names, yet
    /// comes out once, with a null value.
    /// </summary>
    [Fact]
    public void A_bad_entry_of_a_dictionary_is_left_out()
    {
        var pets = parser.ParseDictionary<Mood, Pet>("""{"Calm": {"age": 1}, "very_angry": null, "Angry": {}, "sad": {}}""");

        Assert.Equal([(Mood.Calm, 1), (Mood.Angry, null)], pets.Select(entry => (entry.Key, entry.Value?.Age)));
    }

    /// <summary>
    /// Writing is not the exact reverse of reading: the card "a" loses its level 3, a null record
    /// becomes {}, and Door is not written. As a dictionary key, Calm has no data name and is
    /// written as its number 0.
    /// </summary>
    [Fact]
    public void Records_are_written_by_their_keys()
    {
        var house = new Household
        {
            Pets = [new Pet { Name = null }],
            Cards = [new("a", 3), default],
            Moods = new() { [Mood.Angry] = 1, [Mood.Calm] = 2 },
            Cell = new(1, 2),
            Owner = 9,
        };
        var expected = JObject.Parse("""
            {"pets": [{"name": null, "age": 7}], "cards": ["a", null], "moods": {"very_angry": 1, "0": 2}, "best": {}, "cell": [1, 2], "owner": 9}
            """);

        var json = parser.SerializeToJObject(house);

        // Comparing the text makes the order of the members count as well.
        Assert.Equal(expected.ToString(), json.ToString());
        Assert.Equal("3", parser.Serialize(Sides.Left | Sides.Right));
        // Left and Right together are 3, which is no single member and so has no name, although it
        // can be written as a number. Calm alone falls back to its member name.
        Assert.Throws<ArgumentException>(() => parser.GetEnumDataName(Sides.Left | Sides.Right));
        Assert.Equal(["very_angry", "Calm"], new[] { Mood.Angry, Mood.Calm }.Select(mood => parser.GetEnumDataName(mood)));
    }

    sealed class Place : IData
    {
        [DataName("data/size/x")] public int X = 1;
        [DataName("data/size/y")] public int Y = 2;
        [DataName("data/names")] public Dictionary<string, int> Names = new() { ["a/b"] = 3 };
    }

    /// <summary>
    /// The flat form uses the whole path as one key, the nested form opens an object for each step
    /// and shares data and size between X and Y. The dictionary key "a/b" is content, not a path,
    /// and stays whole.
    /// </summary>
    [Fact]
    public void Paths_are_written_flat_or_as_the_same_record_reads_them()
    {
        Assert.Equal(["data/size/x", "data/size/y", "data/names"], parser.SerializeToJObject(new Place()).Properties().Select(member => member.Name));
        Assert.Equal("""{"data":{"size":{"x":1,"y":2},"names":{"a/b":3}}}""", parser.SerializeNested(new Place()).ToString(Newtonsoft.Json.Formatting.None));
    }

    /// <summary>
    /// Unlike the general reading above, neither the member name nor the number is understood here;
    /// both give Calm.
    /// </summary>
    [Fact]
    public void Parse_enum_knows_data_names_only_and_never_fails() =>
        Assert.Equal([Mood.Angry, Mood.Calm, Mood.Calm], new[] { "very_angry", "Angry", "2" }.Select(parser.ParseEnum<Mood>));

    /// <summary>
    /// Missing data throws, but a bad member within the data leaves its default, as in any record.
    /// </summary>
    [Fact]
    public void Commands_need_arguments()
    {
        Assert.Throws<FormatException>(() => parser.ParseCommand("xclient.pet", null, typeof(Pet)));
        Assert.Equal(7, ((Pet)parser.ParseCommand("xclient.pet", JObject.Parse("""{"age": "old"}"""), typeof(Pet))!).Age);
    }
}
