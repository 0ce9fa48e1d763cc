/*
 * Draws a region's scene on each call of Stand: foot and soil as ground, then props, plants and
 * the nexus. The meshes come from Dioramas and from two feet that all views share, and the two
 * flags only choose among paints, meshes and motion. The toys are left to DioramaToys.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;
using static Halden.Art.Road.RoadLayout;

namespace Halden.Art.Road;

/// <summary>A region's scene with its nexus, on a round wooden foot.</summary>
public sealed class DioramaView(int place) : RoadPiece
{
    const float castleSize = .68f;
    static readonly Lazy<Mesh> wooden = new(() => Foot(WoodLight, Wood));
    static readonly Lazy<Mesh> brazen = new(() => Foot(Brass with { Glow = .8f }, Brass));

    [ZInject] readonly Clock clock = null!;

    /// <summary>Its rim is of brass.</summary>
    public bool IsHighlighted { get; set; }
    /// <summary>The nexus is the player's, and its key turns.</summary>
    public bool IsWound { get; set; }

    protected override void Stand(Joint root)
    {
        var diorama = Dioramas.Get(place);
        var ground = root with { Look = root.Look with { Matter = Matter.Ground } };
        ground.Draw(IsHighlighted ? brazen.Value : wooden.Value).Draw(diorama.Soil);
        var toys = root with { Look = root.Look with { Side = Player } };
        toys.Draw(diorama.Props);
        foreach (var plant in diorama.Plants) root.At(plant.X, .05f, plant.Z, plant.Turn, scale: plant.Size).Draw(plant.Mesh);
        // Until it is wound, the nexus has grey stone in place of the player's colour.
        var castle = IsWound ? toys : root with { Look = root.Look with { Side = StoneDark.Color.AsVector3() } };
        // The clock is cut to an hour before it becomes a float, which loses small steps at large
        // values. Adding the place keeps regions out of step; unwound, the time stays 0.
        Figures.Get("nexus")
            .Pose(castle.At(z: .35f, yaw: 180, scale: castleSize), new(IsWound ? (float)(clock.Scaled % 3600) + place : 0));
    }

    /// <summary>
    /// The rings run from the lower outer edge over the rim and inwards. The last has the radius,
    /// height and 16 sides of the disc in Dioramas, so the two meet without a gap.
    /// </summary>
    static Mesh Foot(Paint rim, Paint edge) => new Shape()
        .Skin(16,
            (FootRadius + .14f, Lawn / Tall, WoodDark), (FootRadius + .12f, -.2f, WoodDark),
            (FootRadius, -.18f, edge with { Stripe = .92f }),
            (FootRadius, .02f, rim), (FootRadius - .06f, .06f, rim), (Dioramas.Radius, .06f, edge), (Dioramas.Radius, 0, edge))
        .Mesh();
}
