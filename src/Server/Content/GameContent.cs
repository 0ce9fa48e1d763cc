using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Server.Content;

/// <summary>What the team writes, as it ships with the server.</summary>
public class GameContent(DataParser parser)
{
    readonly JToken serverFile = DataParser.ParseFile("server.json", File.ReadAllText(Assets.PathOf("server.json")));

    /// <summary>The names of the data files that clients download.</summary>
    public IEnumerable<string> DataFiles => Directory.EnumerateFiles(Assets.PathOf("data"), "*.json")
        .Select(path => Path.GetFileNameWithoutExtension(path))
        .Order(StringComparer.Ordinal);

    public virtual string Read(string name) => File.ReadAllText(Assets.PathOf($"data/{name}.json"));

    public JObject Parse(string name) => (JObject)DataParser.ParseFile(name + ".json", Read(name));

    /// <summary>A data file that is one record.</summary>
    public T Record<T>(string name) where T : class => parser.Parse<T>(Parse(name))!;

    /// <summary>A data file that is a table.</summary>
    /// <param name="parseWithType">Its records are of different classes, each named by its "type".</param>
    public Dictionary<string, T> Table<T>(string name, bool parseWithType = false) where T : class =>
        parser.ParseDictionary<string, T>(Parse(name), parseWithType).ToDictionary(
            entry => entry.Key,
            entry => entry.Value ?? throw new InvalidDataException($"'{entry.Key}' in {name} can't be read"));

    /// <summary>The sections of server.json that many features need.</summary>
    public ServerRules Rules => field ??= parser.Parse<ServerRules>(serverFile)!;

    /// <summary>What features have read of server.json, and as what. Nothing else in it counts, apart from the rules above.</summary>
    public Dictionary<string, Type> Sections { get; } = [];

    /// <summary>A feature's own section of server.json. Each call makes new records, so a feature keeps the result.</summary>
    /// <param name="path">Such as "chests" or "slots/jackpot".</param>
    public T Section<T>(string path)
    {
        Sections[path] = typeof(T);
        var section = serverFile.SelectToken(path.Replace('/', '.'))
            ?? throw new InvalidDataException($"server.json has no '{path}'");
        return parser.ParseData<T>(section) ?? throw new InvalidDataException($"'{path}' in server.json can't be read");
    }

    /// <summary>The texts of all languages, by the names of these.</summary>
    public JObject Texts => (JObject)DataParser.ParseJson(File.ReadAllText(Assets.PathOf("l10n.json")));
}
