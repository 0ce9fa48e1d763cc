using System.Numerics;
using Halden.Combat.Maps;
using Halden.Common;

namespace Server.Combat;

sealed class BattlePawn : BattleEntity
{
    readonly MapGrid grid;

    public BattlePawn(EntityId id, EntityStats kind, Side owner, Vector2 position, int lane, MapGrid grid) : base(id, kind, owner)
    {
        this.grid = grid;
        Lane = lane;
        MoveTo(position);
    }

    /// <summary>How many physics cells it walks beside the middle of the way.</summary>
    public int Lane { get; }
    /// <summary>The tower that sent it, or the number of the spell that did.</summary>
    public BattleTower? Sender { get; init; }
    public uint SpellNumber { get; init; }

    /// <summary>The way it walks, from where it stood when it was told; none while it stands.</summary>
    public Route? Route { get; set; }
    /// <summary>On the ground, in a second.</summary>
    public Vector2 Velocity { get; set; }
    public double StandsUntil { get; set; }
    public float SpeedFactor { get; set; } = 1;

    public bool IsCharging { get; set; }
    public double NextCharge { get; set; }

    public MapCell Cell => grid.WorldToCell(Position);

    public void MoveTo(Vector2 position)
    {
        Position = position;
        PhysicPosition = grid.PhysicsWorldToCell(position);
    }
}
