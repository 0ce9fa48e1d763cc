using Engine;
using Halden.Ui.Kit;

namespace Halden.Ui.Artwork;

/// <summary>The picture of a card that has no render yet.</summary>
static class PlainCard
{
    [Sprites("cards")]
    static Sprite? Find(string name) =>
        File.Exists(Assets.PathOf($"cards/{name}.png")) ? null : new OnTile(new VectorIcon("tower", Shadow: 8), Colors.Of("#BFC4D8"), Colors.Of("#6E7496"));
}
