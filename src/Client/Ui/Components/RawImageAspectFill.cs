using System.Numerics;
using Engine;

namespace Halden.Ui.Components;

/// <summary>Beside a raw image: fills the frame with the picture, cropped where the proportions differ.</summary>
public sealed class RawImageAspectFill : Component, ITickable
{
    Vector2 lastBounds, lastTexture;

    /// <summary>Shows a part beside the middle, moved by half its size and brokenValue.</summary>
    public bool brokenMode;
    public float brokenValue = .2f;

    public void Tick()
    {
        if (Object.Get<RawImage>() is not { Texture: { } texture } image) return;
        var bounds = Rect.Size;
        var size = new Vector2(texture.Width, texture.Height);
        if (bounds == lastBounds && size == lastTexture) return;
        lastBounds = bounds;
        lastTexture = size;
        UpdateUV(image);
    }

    void UpdateUV(RawImage image)
    {
        float frame = lastBounds.X / lastBounds.Y, picture = lastTexture.X / lastTexture.Y;
        image.Part = frame < picture
            ? (Start(frame / picture), 0, frame / picture, 1)
            : (0, frame > picture ? Start(picture / frame) : 0, 1, picture / frame);
    }

    float Start(float part) => brokenMode ? part * .5f + brokenValue : .5f - part * .5f;
}
