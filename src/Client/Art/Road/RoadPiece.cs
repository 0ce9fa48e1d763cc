using Engine;

namespace Halden.Art.Road;

/// <summary>Something that stands on the survival road.</summary>
public abstract class RoadPiece : Visual
{
    /// <summary>
    /// The road's camera looks down more steeply than the battle's. Drawn so much higher, toys look as they do there.
    /// </summary>
    public const float Tall = 1.7f;
    const float reach = 4.5f;

    protected abstract void Stand(Joint root);

    protected sealed override void Draw(Joint root)
    {
        if (root.List.Camera.Shows(root.Place.Translation, reach)) Stand(root.Stretch(1, Tall, 1));
    }
}
