using System.Numerics;
using Engine;

namespace Halden.Art;

/// <summary>
/// Shows a figure and moves it as its animator is told. Its named points are objects of their own:
/// the head turns, the muzzle goes with it, the hit point stays on the body.
/// </summary>
public sealed class FigureView : Visual
{
    [ZInject] readonly Clock clock = null!;
    double born = double.NegativeInfinity, hit = double.NegativeInfinity;
    float ahead;

    public FigureView(Figure figure)
    {
        Figure = figure;
        Muzzle.Pose.LocalPosition = figure.Muzzle;
        HitTarget.Pose.LocalPosition = figure.Hit;
        Head.Add(Muzzle);
        Object.Add(Head);
        Object.Add(HitTarget);
        Animator = Object.Add(new Animator("Idle", "Walk", "Attack", "ChangeTarget", "Dead", "Open"));
    }

    public Figure Figure { get; }
    public Animator Animator { get; }
    public SceneObject Head { get; } = new("head");
    public SceneObject Muzzle { get; } = new("muzzle");
    public SceneObject HitTarget { get; } = new("hit_target");

    /// <summary>The damage of a nexus, from 0 to 3.</summary>
    public int Damage { get; set; }
    /// <summary>It is not drawn, but goes on moving.</summary>
    public bool IsHidden { get; set; }

    /// <summary>A tower is see-through until it is built. When it becomes solid, it springs up from the ground.</summary>
    public override Material Material
    {
        set
        {
            if (Look.Matter == Matter.Ghost && value.Matter == Matter.Solid) born = clock.Scaled;
            base.Material = value;
        }
    }

    /// <summary>To be called when the figure has been hit.</summary>
    public void Flash() => hit = clock.Scaled;

    /// <summary>Each place begins at another time, or neighbours would move in step.</summary>
    protected override void Started()
    {
        var place = Object.Pose.Position;
        ahead = place.X * .37f + place.Z * .61f;
    }

    protected override void Draw(Joint root)
    {
        const float flashing = .12f;
        if (IsHidden) return;
        float flash = Figure.FlashStrength * (1 - (float)(clock.Scaled - hit) / flashing);
        Figure.Pose(flash > 0 ? root with { Look = root.Look with { Flash = flash } } : root, Motion);
    }

    Motion Motion
    {
        get
        {
            float dead = Animator.Since("Dead");
            var forward = Vector3.Transform(Vector3.UnitZ, Head.Pose.LocalRotation);
            return new(
                Time: Animator.Time + ahead,
                Walk: Walking,
                Shot: Math.Min(Animator.Since("Attack"), Animator.Since("Open")),
                Dead: float.IsInfinity(dead) ? -1 : dead,
                Age: (float)(clock.Scaled - born),
                Aim: float.RadiansToDegrees(MathF.Atan2(forward.X, forward.Z)),
                Damage: Damage);
        }
    }

    /// <summary>Goes over from standing to walking and back in a sixth of a second.</summary>
    float Walking
    {
        get
        {
            float walked = Animator.Since("Walk"), stood = Animator.Since("Idle");
            return Math.Clamp(walked < stood ? walked * 6 : 1 - stood * 6, 0, float.IsInfinity(walked) ? 0 : 1);
        }
    }
}
