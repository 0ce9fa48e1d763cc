using System.Reflection;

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
    static readonly Lazy<Dictionary<string, Func<string, Sprite?>>> drawn = new(() =>
        (from type in GameTypes.All
         from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
         let mark = method.GetCustomAttribute<SpritesAttribute>()
         where mark != null
         select (mark.Folder, method.CreateDelegate<Func<string, Sprite?>>())).ToDictionary());

    /// <summary>What doesn't exist is reported when it is drawn; a question mark stands in.</summary>
    public static Sprite Find(string key)
    {
        int slash = key.LastIndexOf('/') + 1;
        string folder = key[..Math.Max(0, slash - 1)], name = key[slash..];
        if (folder == "icons") return new VectorIcon(name);
        return drawn.Value.GetValueOrDefault(folder)?.Invoke(name) ?? new Picture($"{key}.png");
    }
}
