using System.Numerics;
using Halden.Combat.Entities;
using Halden.Common;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Parts;

/// <summary>What a part hands on to the next: who acts, on whom, and the flags so far. Nobody keeps it beyond its run.</summary>
public sealed partial class AttackPartResult
{
    readonly RunStore store;
    readonly List<Target> targets = [];
    readonly List<EntityId> restrictedTargets = [];
    readonly List<string> uniqueKeys = [];
    readonly Dictionary<string, bool> filter = [];

    public AttackPartResult(IEntity source, IEntity target, Vector2 sourcePosition, int level)
        : this(source, target, sourcePosition, Vector3.Zero, level) { }

    public AttackPartResult(IEntity source, IEntity target, Vector2 sourcePosition, Vector3 muzzleDelta, int level)
        : this(new RunStore()) => Begin(source, target, sourcePosition, muzzleDelta, level);

    public AttackPartResult(bool isSuccess) : this(new RunStore()) => IsSuccess = isSuccess;

    /// <inheritdoc cref="Derive"/>
    public AttackPartResult(bool isSuccess, AttackPartResult source) : this(source.store) => Inherit(isSuccess, source);

    internal AttackPartResult(RunStore store) => this.store = store;

    public bool IsSuccess { get; private set; }
    public IEntity Source { get; private set; } = null!;
    /// <summary>Of the source when the run began.</summary>
    public PlayerId PlayerId { get; private set; }
    public int Level { get; private set; }
    /// <summary>From the point on the ground that a shot comes from to where it is seen first.</summary>
    public Vector3 MuzzleDelta { get; set; }
    /// <summary>An earlier part has chosen the exact points at which shots aim.</summary>
    public bool IsTargetPosCalculated { get; set; }

    /// <summary>A result with the same targets, restrictions and flags, but no lock keys and no calculated points.</summary>
    public AttackPartResult Derive(bool isSuccess = true) => store.NextResult().Inherit(isSuccess, this);

    /// <summary>A derived result for a part that chooses its own targets.</summary>
    public AttackPartResult DeriveWithoutTargets()
    {
        var derived = Derive();
        derived.ClearTargets();
        return derived;
    }

    /// <summary>The targets that are not restricted. Whoever adds targets while he goes through the list needs a copy of it.</summary>
    public List<Target> GetTargets() => targets;

    public void AddTarget(IEntity entity, Vector2 sourcePosition) => AddTarget(entity, sourcePosition, entity.GetLastPosition());

    /// <summary>Each entity is a target once.</summary>
    public void AddTarget(IEntity entity, Vector2 sourcePosition, Vector2 targetPosition)
    {
        if (!IsRestricted(entity) && IndexOf(entity) < 0) targets.Add(store.NextTarget().Aim(entity, sourcePosition, targetPosition));
    }

    public void ClearTargets() => targets.Clear();

    /// <summary>The entity is no target from now on.</summary>
    public void RestrictTarget(IEntity entity)
    {
        restrictedTargets.Add(entity.EntityId);
        if (IndexOf(entity) is >= 0 and var index) targets.RemoveAt(index);
    }

    public bool IsRestricted(IEntity entity) => restrictedTargets.Contains(entity.EntityId);
    public void AddUniqueKey(string key) => uniqueKeys.Add(key);
    public bool HasUniqueKey(string key) => uniqueKeys.Contains(key);
    public void AddFilter(string id, bool isChecked) => filter[id] = isChecked;

    public bool GetFilter(string id)
    {
        if (filter.TryGetValue(id, out bool isChecked)) return isChecked;
        EngineConsole.LogError($"Id {id} for filter not found");
        return false;
    }

    internal AttackPartResult Begin(IEntity source, IEntity target, Vector2 sourcePosition, Vector3 muzzleDelta, int level)
    {
        Reset(isSuccess: true, source, source.PlayerId, muzzleDelta, level);
        AddTarget(target, sourcePosition);
        return this;
    }

    AttackPartResult Inherit(bool isSuccess, AttackPartResult from)
    {
        Reset(isSuccess, from.Source, from.PlayerId, from.MuzzleDelta, from.Level);
        targets.AddRange(from.targets);
        restrictedTargets.AddRange(from.restrictedTargets);
        foreach (var (id, isChecked) in from.filter) filter[id] = isChecked;
        return this;
    }

    void Reset(bool isSuccess, IEntity source, PlayerId playerId, Vector3 muzzleDelta, int level)
    {
        IsSuccess = isSuccess;
        Source = source;
        PlayerId = playerId;
        MuzzleDelta = muzzleDelta;
        Level = level;
        IsTargetPosCalculated = false;
        targets.Clear();
        restrictedTargets.Clear();
        uniqueKeys.Clear();
        filter.Clear();
    }

    int IndexOf(IEntity entity)
    {
        for (int i = 0; i < targets.Count; i++)
            if (targets[i].Entity.EntityId == entity.EntityId) return i;
        return -1;
    }
}
