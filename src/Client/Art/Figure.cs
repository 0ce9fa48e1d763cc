using System.Numerics;
using Engine;

namespace Halden.Art;

/// <summary>Registers a figure under the id by which cards and data name it.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class FigureAttribute(string id) : Attribute
{
    public string Id { get; } = id;
}

/// <summary>
/// A figure: meshes made once, and a pose that places them for a motion. It keeps no state, so one figure serves all who look like it.
/// It stands on its root and looks along z; a unit of length is a build cell.
/// </summary>
public abstract class Figure
{
    /// <summary>Where shots leave it, seen from its head, and where they hit it, seen from its root.</summary>
    public virtual Vector3 Muzzle => new(0, .6f, .3f);
    public virtual Vector3 Hit => new(0, .4f, 0);

    /// <summary>Where its health bar hangs.</summary>
    public virtual float Height => 1;

    /// <summary>On the battlefield it is smaller and lower than in its picture, so that it hides nothing behind it.</summary>
    public virtual Vector3 FieldScale => Vector3.One;
    /// <summary>How large a mark at its feet must be to show around it.</summary>
    public virtual float MarkScale => 1;
    /// <summary>How white it turns when it is hit.</summary>
    public virtual float FlashStrength => .55f;

    /// <summary>How it and its head turn, in degrees, to look their best from the front left.</summary>
    public virtual float ShownTurn => 0;
    public virtual float ShownAim => -60;
    /// <summary>How high above the ground it is shown.</summary>
    public virtual float ShownHeight => 0;

    public abstract void Pose(Joint root, Motion m);

    protected static float Wave(float time, float perSecond = 1) => MathF.Sin(time * perSecond * MathF.Tau);

    /// <summary>1 at the moment of the attack, then back to 0.</summary>
    protected static float Kick(float since, float seconds = .35f)
    {
        float left = Math.Clamp(1 - since / seconds, 0, 1);
        return left * left;
    }

    /// <summary>From 0 up to 1 and back to 0.</summary>
    protected static float Arc(float since, float seconds) => since >= seconds ? 0 : MathF.Sin(MathF.PI * Math.Clamp(since / seconds, 0, 1));

    /// <summary>From 0 to 1 with a little too much on the way.</summary>
    protected static float Pop(float since, float seconds = .35f)
    {
        float t = Math.Clamp(since / seconds, 0, 1) - 1;
        return 1 + t * t * (2.7f * t + 1.7f);
    }

    /// <summary>The key that winds up every toy; it stands on its joint and turns while the toy lives.</summary>
    protected static void Wind(Joint at, Motion m, float speed = 150) => at.At(yaw: m.Dead < 0 ? m.Time * speed : 0).Draw(key.Value);

    static readonly Lazy<Mesh> key = new(() => new Shape()
        .Lathe(5, (.028f, 0, Palette.BrassDark), (.028f, .1f, Palette.BrassDark))
        .At(y: .15f)
        .Plate(.05f, Palette.Brass,
            (0, -.04f), (.07f, -.075f), (.14f, -.05f), (.14f, .05f), (.07f, .075f),
            (0, .04f), (-.07f, .075f), (-.14f, .05f), (-.14f, -.05f), (-.07f, -.075f))
        .Mesh());
}
