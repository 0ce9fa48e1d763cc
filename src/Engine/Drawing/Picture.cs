using SkiaSharp;

namespace Engine;

/// <summary>A picture from the folder content. With a border its corners and edges keep their size and only the middle stretches.</summary>
/// <param name="File">As "cards/duck.png".</param>
/// <param name="Border">In pixels of the file.</param>
public sealed record Picture(string File, Edges Border = default) : Sprite
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Holds the image in place of the folder content.</summary>
    public SpriteAtlas? Atlas { get; init; }

    /// <summary>None until its atlas has arrived.</summary>
    public SKImage? Texture => Atlas == null ? Assets.Image(File) : Atlas.Find(File);

    public override bool IsKept => Atlas == null;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Texture is not { } image) return;
        if (Border == default) canvas.DrawImage(image, area, smooth);
        else
        {
            var middle = new SKRectI(
                (int)Border.Left, (int)Border.Top, image.Width - (int)Border.Right, image.Height - (int)Border.Bottom);
            canvas.DrawImageNinePatch(image, middle, area, SKFilterMode.Linear);
        }
    }
}
