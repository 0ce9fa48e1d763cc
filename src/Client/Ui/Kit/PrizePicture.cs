using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The picture of something won. Icons fill their area, unlike rendered pictures, so they are shown smaller.</summary>
public sealed record PrizePicture(Sprite Picture) : Sprite
{
    const float iconPart = .68f;

    public static PrizePicture Of(string? key)
    {
        if (key?.StartsWith("icons/") == true) return new(new VectorIcon(key["icons/".Length..], null, 6));
        return new(Assetry.LoadSprite(key is { Length: > 0 } ? key : "icons/question"));
    }

    /// <summary>Like <see cref="Of"/>, for a key that data or a server names.</summary>
    public static async Task<Sprite> Load(string? key, CancellationToken token) =>
        new PrizePicture(await Assetry.LoadAssetAsync<Sprite>(key is { Length: > 0 } ? key : "icons/question", token));

    public override void Draw(SKCanvas canvas, SKRect area) =>
        Picture.Draw(canvas, Picture is VectorIcon ? area.Grow(-area.Width * (1 - iconPart) / 2) : area);
}
