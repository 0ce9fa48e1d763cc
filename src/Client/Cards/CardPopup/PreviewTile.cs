/*
 * Draws the tile with one of three meshes picked by Rarity, and puts it on the preview layer at a
 * fixed place and slant. Turntable reads Middle and Lean as well, so a change to either moves the
 * figure together with the tile.
 */
using System.Numerics;
using Engine;
using Halden.Data;

namespace Halden.Cards.CardPopup;

/// <summary>The tile under the figure of the card popup. The camera looks straight ahead, so the tile leans towards it.</summary>
[Template("card_preview_background")]
public sealed class PreviewTile : Visual
{
    public const float Tilt = 23;
    public static readonly Vector3 Middle = new(0, .7f, 0);
    public static readonly Quaternion Lean = Quaternion.CreateFromAxisAngle(Vector3.UnitX, float.DegreesToRadians(-Tilt));

    static readonly Mesh common = Make(0xBFC4D8, 0x8A90AB), rare = Make(0x62DDB2, 0x2BA683), epic = Make(0xCDA3FF, 0x9A62E2);

    public CardRarityEnum Rarity { get; set; }

    protected override void Created()
    {
        Object.Layer = Layers.Preview;
        Object.Pose.Position = Middle;
        Object.Pose.Rotation = Lean;
    }

    /// <summary>
    /// Rarities other than epic and rare share the common mesh.
    /// </summary>
    protected override void Draw(Joint root) => root.Draw(Rarity switch
    {
        CardRarityEnum.Epic => epic,
        CardRarityEnum.Rare => rare,
        _ => common,
    });

    static Mesh Make(Paint top, Paint side) =>
        new Shape().At(yaw: 45).Lathe(4, (1.62f, -.26f, side), (1.66f, -.03f, top), (1.63f, 0, top)).Mesh();
}
