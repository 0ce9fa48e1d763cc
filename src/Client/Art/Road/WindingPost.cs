/*
 * Draws the post that Dioramas gives for a place, with a lamp whose colour depends on the state.
 * IsWound sets the post's side colour and lets it move; Shines overrides the lamp's colour with
 * TintColor and adds a halo.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Road;

/// <summary>The post of a region's scene, with a lamp on top.</summary>
public sealed class WindingPost(int place) : RoadPiece
{
    public static readonly Vector3 Unlit = StoneDark.Color.AsVector3(), Lit = Palette.Mana.Color.AsVector3();

    static readonly Mesh lamp = new Shape().Ball(.24f, TeamGlow, 1, .7f).Mesh();
    static readonly Mesh halo = new Shape().Ball(.62f, TeamGlow, 1, .6f).Mesh(false);

    [ZInject] readonly Clock clock = null!;

    public bool IsWound { get; set; }
    /// <summary>The lamp takes its tint, and throws that light around itself.</summary>
    public bool Shines { get; set; }
    public Vector3 TintColor { get; set; } = Lit;

    protected override void Stand(Joint root)
    {
        var at = Dioramas.Get(place).Post;
        var post = root.At(at.X, 0, at.Y) with { Look = root.Look with { Side = IsWound ? Player : Unlit } };
        // An unwound post gets time 0 and stands still. The remainder keeps the time small enough
        // for a precise float, and adding place puts the posts out of step.
        Figures.Get("relay").Pose(post.At(scale: .9f), new(IsWound ? (float)(clock.Scaled % 3600) + place : 0));
        var top = post.At(y: 1.3f);
        (top with { Look = new(Shines ? TintColor : IsWound ? Lit : Unlit) }).Draw(lamp);
        if (Shines) (top with { Look = new(TintColor, .4f, Shine: .5f, Matter: Matter.Glow) }).Draw(halo);
    }
}
