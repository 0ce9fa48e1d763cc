using Engine;
using Halden.Services.Previews;

namespace Halden.Combat.Views;

/// <summary>Shows the current 3D preview on its object's image, as soon as there is a picture of it.</summary>
public sealed class EntityPreviewBehaviour : Component, ITickable
{
    [ZInject] readonly PreviewController previewController = null!;
    LiveImage image = null!;

    protected override void Created()
    {
        image = Object.Get<LiveImage>()!;
        image.Alpha = 0;
    }

    public void Tick()
    {
        bool isNew = image.Texture == null;
        image.Texture = previewController.PreviewTexture;
        if (isNew && image.Texture != null) Reveal().Forget();
    }

    async Task Reveal()
    {
        await Wait.Seconds(.1, Timing.Scaled, Object.Life);
        image.Alpha = 1;
    }
}
