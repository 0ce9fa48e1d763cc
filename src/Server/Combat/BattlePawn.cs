using System.Numerics;
using Halden.Combat.Maps;
using Halden.Common;

namespace Server.Combat;

sealed class BattlePawn : BattleEntity
{
    readonly MapGrid grid;

    public BattlePawn(EntityId id, EntityStats stats, Side owner, Vector2 position, int lane, MapGrid grid) : base(id, stats, owner)
    {
        this.grid = grid;
        Lane = lane;
        MoveTo(position);
    }

    /// <summary>How many physics cells it walks beside the middle of the way.</summary>
    public int Lane { get; }
    /// <summary>The tower or gate that it came out of; none for the pawn of a spell.</summary>
    public BattleTower? Spawner { get; init; }

    /// <summary>Begins where the pawn stood when the clients were sent it; none while the pawn stands.</summary>
    public Route? Route { get; set; }
    /// <summary>The tower for which it has left its way. The detour may lead out of sight of it.</summary>
    public BattleTower? DetourGoal => !Stats.Flies && Route?.Goal == Target ? Target as BattleTower : null;
    /// <summary>On the ground, in a second.</summary>
    public Vector2 Velocity { get; set; }
    public double StandsUntil { get; set; }
    /// <summary>Until then it looks for targets within its reach alone.</summary>
    public double LooksAheadFrom { get; set; }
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
