using SkiaSharp;

namespace Engine;

/// <summary>Images that arrive together, and later than the pictures that name them.</summary>
public sealed class SpriteAtlas
{
    IReadOnlyDictionary<string, SKImage>? images;

    public event Action<SpriteAtlas>? Registered;

    public SKImage? Find(string file) => images?.GetValueOrDefault(file);

    public void Register(IReadOnlyDictionary<string, SKImage> images)
    {
        this.images = images;
        Registered?.Invoke(this);
    }
}
