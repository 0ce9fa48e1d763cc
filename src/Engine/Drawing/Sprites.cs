namespace Engine;

/// <summary>Marks a static method that draws the sprites of a folder: it takes a name and returns a sprite, or null for one that it doesn't know.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SpritesAttribute(string folder) : Attribute
{
    public string Folder { get; } = folder;
}

/// <summary>Finds sprites by the keys that data files and settings use, as "icons/health", "art/soft_m" or "leagues/copper".</summary>
public static class Sprites
{
    static readonly Lazy<Dictionary<string, Func<string, Sprite?>>> drawn =
        new(() => GameTypes.Methods<SpritesAttribute, Func<string, Sprite?>>(mark => mark.Folder));

    /// <summary>What doesn't exist is reported when it is drawn; a question mark stands in.</summary>
    public static Sprite Find(string key)
    {
        var (folder, name) = GameTypes.Split(key);
        if (folder == "icons") return new VectorIcon(name);
        return drawn.Value.GetValueOrDefault(folder)?.Invoke(name) ?? new Picture($"{key}.png");
    }
}
