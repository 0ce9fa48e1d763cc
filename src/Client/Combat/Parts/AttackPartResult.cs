using System.Numerics;
using Halden.Combat.Entities;
using Halden.Common;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Parts;

/// <summary>One run of a list of parts: who acts, and what the parts have come to so far.</summary>
public sealed class AttackPartResult
{
    Dictionary<string, bool>? filter;
    HashSet<string>? uniqueKeys;
    HashSet<EntityId>? restrictedTargets;

    public AttackPartResult(IEntity source, IEntity target, Vector3 muzzleDelta)
    {
        Source = source;
        PlayerId = source.PlayerId;
        MuzzleDelta = muzzleDelta;
        AddTarget(target, source.GetLastPosition());
    }

    public IEntity Source { get; }
    /// <summary>Of the source when the run began.</summary>
    public PlayerId PlayerId { get; }
    /// <summary>From the point on the ground that a shot comes from to where it is seen first.</summary>
    public Vector3 MuzzleDelta { get; set; }
    /// <summary>Shots fly to the very points of the targets.</summary>
    public bool IsTargetPosCalculated { get; set; }
    public List<Target> Targets { get; private set; } = new(1);

    /// <summary>Each entity is a target once.</summary>
    public void AddTarget(IEntity entity, Vector2 sourcePosition) => AddTarget(entity, sourcePosition, entity.GetLastPosition());

    public void AddTarget(IEntity entity, Vector2 sourcePosition, Vector2 targetPosition)
    {
        if (restrictedTargets?.Contains(entity.EntityId) == true) return;
        foreach (var target in Targets)
            if (target.Entity == entity) return;
        Targets.Add(new(entity, sourcePosition, targetPosition));
    }

    /// <summary>Takes the targets away, so that others can be put in their place.</summary>
    public List<Target> TakeTargets()
    {
        var taken = Targets;
        Targets = [];
        IsTargetPosCalculated = false;
        uniqueKeys = null;
        return taken;
    }

    /// <summary>The entity is no target from now on.</summary>
    public void RestrictTarget(IEntity entity)
    {
        restrictedTargets ??= [];
        restrictedTargets.Add(entity.EntityId);
        Targets.RemoveAll(target => target.Entity == entity);
    }

    /// <summary>False if the key has been added before.</summary>
    public bool AddUniqueKey(string key)
    {
        uniqueKeys ??= [];
        return uniqueKeys.Add(key);
    }

    public void AddFilter(string id, bool isChecked)
    {
        filter ??= [];
        filter[id] = isChecked;
    }

    public bool GetFilter(string id)
    {
        if (filter != null && filter.TryGetValue(id, out bool isChecked)) return isChecked;
        EngineConsole.LogError($"Id {id} for filter not found");
        return false;
    }
}
