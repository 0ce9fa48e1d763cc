/*
 * Runs the parts of a card from a point of the map: Activate starts Cast, which hands the parts to
 * an activator made for this entity and then has EntityService end the spell. Destroy only clears
 * IsValid, so the place can still be read through GetLastPosition afterwards. Questions about
 * views and modules get fixed empty answers.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Cards;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Entities;

/// <summary>A point on the ground that runs the parts of its card once, then ends. It has neither view nor modules.</summary>
public sealed class Spell(SpellModel model, EntityId entityId, PlayerId playerId, Vector2 position, int level)
    : IEntity, IDisposable
{
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly PartActivatorFactory partActivatorFactory = null!;

    /// <summary>
    /// Members use this field and not the constructor parameter of the same name, so a change
    /// through Position reaches GetLastPosition too.
    /// </summary>
    Vector2 position = position;

    public bool IsValid { get; private set; } = true;
    public bool IsActive => true;
    public EntityId EntityId { get; set; } = entityId;
    public EntityId ParentId { get => default; set => throw new NotImplementedException(); }
    public EntityId DestroyerId { get; set; }
    public CardId SourceId => model.Id;
    public PlayerId PlayerId { get; set; } = playerId;
    public int Level { get; set; } = level;
    public Vector2 BubbleOffsetOverride => default;
    public Quaternion Rotation { get => Quaternion.Identity; set { } }
    public float Height => 0;
    public int Size => 0;
    public float PhysicsRadius => 0;

    public int ChildrenCount
    {
        get => 0;
        // The value is dropped after the log entry, so the count stays 0.
        set => EngineConsole.LogError("Spells can't have children");
    }

    public Vector2 Position
    {
        get
        {
            // Only logs: the caller still gets the last position. Code that may meet a spent spell
            // asks GetLastPosition, which logs nothing.
            if (!IsValid) EngineConsole.LogError($"[{EntityId}] Entity is invalid, but position requested");
            return position;
        }
        set => position = value;
    }

    public PhysicsCell PhysicPosition
    {
        get
        {
            if (!IsValid) EngineConsole.LogError($"[{EntityId}] Entity is invalid, but physics position requested");
            return Map.PhysicsWorldToCell(position);
        }
    }

    public async Task Cast()
    {
        try
        {
            await partActivatorFactory.Create($"spell_{EntityId}", EntityId).DoParts(this, this, model.Parts, default, entityService.Life);
        }
        finally
        {
            // Reached also when a part throws, so a failed spell does not stay in the registry.
            // One that was destroyed while its parts ran is not destroyed again.
            if (IsValid) entityService.DestroyEntity(this, this, false);
        }
    }

    /// <summary>
    /// Returns at the first wait of the parts, not at their end. Each call runs the parts again, so
    /// it is to be called once.
    /// </summary>
    public void Activate() => Cast().Forget();
    public void Deactivate() { }
    public void Destroy() => IsValid = false;
    public void Dispose() => Destroy();
    public void LookAt(Vector2 position) { }
    public Task DOLookAt(IEntity entity, float time) => Task.CompletedTask;
    public Vector2 GetLastPosition() => position;
    public SceneObject? GetTransform() => null;
    public SceneObject? GetViewTransform() => null;
    public bool IsType(EntityTypeEnum type) => type == EntityTypeEnum.Spell;
    public void SetEffect(string effectId, bool show) => throw new NotImplementedException();
    /// <summary>
    /// One cell in spite of Size 0. It reads Position, so asking a spent spell logs an error.
    /// </summary>
    public IEnumerable<MapCell> GetPositions() => [Map.WorldToCell(Position)];

    public bool HasModuleComponent<U>() where U : class => false;
    public U? GetModuleComponent<U>() where U : class => null;
    public IModule? GetModuleComponent(Type type) => null;

    public override string ToString() => $"{EntityId} ({GetType().FullName})";
}
