using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Engine.Synthesis;

/// <summary>All sounds and music of the game, made from tones.json, sounds.json and music.json.</summary>
sealed class SoundBook
{
    static readonly JsonSerializerOptions strict = new(JsonSerializerDefaults.Web) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };
    /// <summary>What passes the check of the build must not silence the game.</summary>
    static readonly JsonDocumentOptions lenient = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    readonly JsonNode tones;

    public Dictionary<string, Family> Families { get; }
    public Score Score { get; }

    public SoundBook(string folder)
    {
        JsonNode Read(string file) => JsonNode.Parse(File.ReadAllText(Path.Combine(folder, file)), documentOptions: lenient)!;
        tones = Read("tones.json");
        Families = Complete(Read("sounds.json")).Deserialize<Dictionary<string, Family>>(strict)!;
        Score = Complete(Read("music.json")).Deserialize<Score>(strict)!;
    }

    /// <summary>A tone that is "like" another one takes over from it all that it does not name itself.</summary>
    JsonNode? Complete(JsonNode? node)
    {
        if (node is JsonArray list) return new JsonArray([.. list.Select(Complete)]);
        if (node is not JsonObject own) return node?.DeepClone();
        JsonObject whole = own["like"] is { } name ? Tone((string)name!) : [];
        foreach (var (key, value) in own) if (key != "like") whole[key] = Complete(value);
        return whole;
    }

    JsonObject Tone(string name) => tones[name]?.DeepClone().AsObject() ?? throw new KeyNotFoundException($"No tone is called \"{name}\".");
}
