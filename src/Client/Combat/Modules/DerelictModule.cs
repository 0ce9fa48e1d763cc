using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match;
using Halden.Services.Audio;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>A neutral tower that joins the owner of the nearest tower around it.</summary>
public sealed class DerelictModule : BaseModule, IDerelict
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;

    ITower parentTower = null!;
    MapCell[] neighbourhood = [];
    IEntity? currentOwner;

    /// <summary>In build cells.</summary>
    [DataName("radius")] public int Radius { get; init; } = 1;

    public override ModuleUpdateMode UpdateMode => ModuleUpdateMode.EveryFrame;

    /// <summary>
    /// The lowest one holds the neutral tower: the nearest, of several the oldest. Each player sees the map from his own end,
    /// and both must find the same.
    /// </summary>
    public static (float, uint) Rank(Vector2 position, Vector2 tower, EntityId towerId) => (Vector2.DistanceSquared(tower, position), towerId.Value);

    public override void Initialize(IEntity parent)
    {
        parentTower = (ITower)parent;
        neighbourhood = [.. Helper.GetArea(parentTower.Cell, Radius, 0)];
    }

    public override void Think(float dt)
    {
        var owner = Helper.IsValidEntity(currentOwner) ? currentOwner : FindOwner();
        if (owner != currentOwner || owner != null && owner.PlayerId != Parent.PlayerId) parentTower.ChangeOwner(owner?.PlayerId ?? Constants.noPlayer, owner);
    }

    public override void OnOwnerChanged(PlayerId oldPlayerId, IEntity? newOwner)
    {
        currentOwner = newOwner;
        if (Parent.PlayerId == oldPlayerId) return;
        if (Parent.PlayerId == gameService.PlayerId) audioController.PlaySound(AudioConstant.derelictPlayer);
        else if (Parent.PlayerId == gameService.EnemyId) audioController.PlaySound(AudioConstant.derelictEnemy);
    }

    IEntity? FindOwner()
    {
        IEntity? best = null;
        var lowest = (float.PositiveInfinity, uint.MaxValue);
        foreach (var cell in neighbourhood)
        {
            if (mapController.GetEntity(cell) is not { IsValid: true, IsActive: true } tower || tower.PlayerId == Constants.noPlayer) continue;
            if (!tower.IsType(EntityTypeEnum.Victim) || tower.IsType(EntityTypeEnum.Derelict)) continue;
            var rank = Rank(Parent.GetLastPosition(), tower.GetLastPosition(), tower.EntityId);
            if (rank.CompareTo(lowest) < 0) (best, lowest) = (tower, rank);
        }
        return best;
    }
}
