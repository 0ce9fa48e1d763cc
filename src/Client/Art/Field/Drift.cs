using Engine;

namespace Halden.Art.Field;

/// <summary>Small things that move all over a field, whose ground may come later than they.</summary>
public abstract class Drift : Visual
{
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly Scenes scenes = null!;
    Landscape? field;

    protected sealed override void Draw(Joint root)
    {
        if (!field.Exists()) field = scenes.Active?.GetBelow<Landscape>().FirstOrDefault();
        if (field != null) Draw(root, field.Terrain, clock.Scaled);
    }

    protected abstract void Draw(Joint root, Terrain terrain, double time);
}
