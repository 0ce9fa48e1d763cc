using System.Numerics;
using Engine;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Match;
using Halden.Services.Audio;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>A neutral tower that joins the owner of the nearest tower around it.</summary>
public sealed class DerelictModule : BaseModule, IDerelict
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;

    ITower parentTower = null!;
    MapCell[] neighbourhood = [];
    IEntity? currentOwner;

    /// <summary>In build cells.</summary>
    [DataName("radius")] public int Radius { get; init; } = 1;

    public override ModuleUpdateMode UpdateMode => ModuleUpdateMode.EveryFrame;

    public override void Initialize(IEntity parent)
    {
        parentTower = (ITower)parent;
        neighbourhood = [.. Helper.GetArea(parentTower.Cell, Radius, 0)];
    }

    public override void Think(float dt)
    {
        var owner = Helper.IsValidEntity(currentOwner) ? currentOwner : GetBestOwner();
        if (owner != currentOwner || owner != null && owner.PlayerId != Parent.PlayerId) ChangeOwnerWithSound(owner);
        OpenGround(currentOwner?.GetModuleComponent<IEnergyNode>() is { IsValidNode: true });
    }

    public override void OnOwnerChanged(PlayerId oldPlayerId, IEntity? newOwner)
    {
        currentOwner = newOwner;
        if (Parent.PlayerId == oldPlayerId) return;
        if (Parent.PlayerId == gameService.PlayerId) audioController.PlaySound(AudioConstant.derelictPlayer);
        else if (Parent.PlayerId == gameService.EnemyId && !Parent.IsHidden()) audioController.PlaySound(AudioConstant.derelictEnemy);
    }

    /// <summary>Nothing can be built around a tower whose owner has lost its energy.</summary>
    void OpenGround(bool open)
    {
        if (Parent.GetModuleComponent<AreaModule>() is not { } area) return;
        if (open) area.Activate();
        else area.Deactivate();
    }

    /// <summary>The nearest working tower of a player; of several the first, row by row.</summary>
    public ITower? GetBestOwner()
    {
        ITower? best = null;
        float nearest = float.MaxValue;
        foreach (var cell in neighbourhood)
        {
            if (!mapController.IsValidPosition(cell)) continue;
            if (mapController.GetEntity(cell) is not ITower { IsValid: true, IsActive: true } tower || tower == Parent) continue;
            if (tower.PlayerId == Constants.noPlayer || !tower.IsType(EntityTypeEnum.Victim)) continue;
            float distance = Vector2.DistanceSquared(tower.GetLastPosition(), Parent.GetLastPosition());
            if (distance >= nearest || IsBehindThis(tower)) continue;
            best = tower;
            nearest = distance;
        }
        return best;
    }

    /// <summary>The other tower gets its energy through this one, so it can't feed this one in turn.</summary>
    bool IsBehindThis(IEntity tower)
    {
        var passed = new HashSet<IEntity>(); // The server may have named a circle.
        for (IEntity? feeder = tower; Helper.IsValidEntity(feeder) && passed.Add(feeder); feeder = entityService.GetEntity(feeder.ParentId))
            if (feeder == Parent) return true;
        return false;
    }

    /// <summary>The owner becomes its parent, so that it gets energy and can feed others.</summary>
    public void ChangeOwnerWithSound(IEntity? newOwner)
    {
        Parent.ParentId = newOwner?.EntityId ?? default;
        parentTower.ChangeOwner(newOwner?.PlayerId ?? Constants.noPlayer, newOwner);
    }
}
