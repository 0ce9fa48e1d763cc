using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>
/// Lies at somebody's feet while a spell or a tower works on him. It moves by the time of the game and not by its own
/// age, so it goes on where it was when the buff is given again.
/// </summary>
public abstract class BuffMark(uint color, int count) : Visual
{
    [ZInject] readonly Clock clock = null!;
    readonly Vector3 color = Paint.Rgb(color).AsVector3();

    protected sealed override void Draw(Joint root)
    {
        float time = (float)(clock.Scaled % 360);
        (root.At(y: Heights.Effect, scale: .3f) with { Look = new(color, .75f, Matter: Matter.Decal) }).Draw(Bits.Disc);
        var feet = root.At(y: Heights.Effect, scale: .5f) with { Look = root.Look with { Side = color, Outline = .6f } };
        for (int i = 0; i < count; i++) Draw(feet, i / (float)count, time);
    }

    /// <param name="place">Of this bit among the others, from 0 to 1.</param>
    protected abstract void Draw(Joint root, float place, float time);

    protected static Joint Around(Joint root, float part, float far, float height)
    {
        var (sin, cos) = MathF.SinCos(part * MathF.Tau);
        return root.At(sin * far, height, cos * far, part * 360);
    }
}

/// <summary>Flakes whirl about cold feet.</summary>
[Template("mark_chill")]
public sealed class ChillMark() : BuffMark(0xBDEBFF, 5)
{
    protected override void Draw(Joint root, float place, float time) =>
        Around(root, place + time * .3f, .55f, .12f + .06f * MathF.Sin(time * 5 + place * 9)).At(pitch: time * 90, scale: .3f).Draw(Snow.Flake);
}

/// <summary>Arrows rise beside whoever hurries.</summary>
[Template("mark_haste")]
public sealed class HasteMark() : BuffMark(0xFFD45C, 3)
{
    protected override void Draw(Joint root, float place, float time)
    {
        float risen = (time * 1.1f + place) % 1;
        Around(root, place, .55f, .1f + .3f * risen).At(yaw: -360 * place, scale: .55f * MathF.Sin(risen * MathF.PI)).Draw(Beat.Arrow);
    }
}

/// <summary>Tin plates circle around whoever they protect.</summary>
[Template("mark_ward")]
public sealed class WardMark() : BuffMark(0xDDE6F5, 4)
{
    protected override void Draw(Joint root, float place, float time) => Around(root, place + time * .25f, .6f, .2f).At(scale: .45f).Draw(Shields.Plate);
}

/// <summary>Chalk sticks to the soles.</summary>
[Template("mark_chalk")]
public sealed class ChalkMark() : BuffMark(0xFFFFFF, 5)
{
    protected override void Draw(Joint root, float place, float time)
    {
        float own = (time * .8f + place) % 1;
        Around(root, place * 2.4f, .2f + .3f * own, .06f + .1f * own).At(scale: .2f * MathF.Sin(own * MathF.PI)).Draw(Bits.Smoke);
    }
}
