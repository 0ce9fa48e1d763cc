using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Views;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Entities;

/// <summary>
/// What towers and units share: a view, modules that think in their order, an owner. Its life is: made and filled, Init,
/// registered, activated and deactivated any number of times, then destroyed in the match or disposed after it.
/// </summary>
public abstract class BaseEntity<T> : ITowerOrPawn, ITickable, IDisposable where T : class, IEntityModel
{
    [ZInject] protected readonly Clock clock = null!;
    [ZInject] protected readonly EntityViewFactory entityViewFactory = null!;
    [ZInject] protected readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] protected readonly GameService gameService = null!;
    [ZInject] protected readonly GameSettings settings = null!;
    [ZInject] readonly ModuleFactory moduleFactory = null!;

    protected readonly T sourceDef;
    readonly Dictionary<Type, IModule> cacheModules = [];
    IModule[] switchedOff = [];
    ModuleSchedule schedule;
    EntityId entityId;
    double unscaledSpawnTime;
    Vector2 position;
    Quaternion rotation;

    protected BaseEntity(T model, EntityId entityId, EntityId parentId, PlayerId playerId, Vector2 position, bool isValid, int level)
    {
        sourceDef = model;
        this.entityId = entityId;
        ParentId = parentId;
        PlayerId = playerId;
        this.position = position;
        IsValid = isValid;
        Level = level;
        SourceId = new(((IGameDef)model).Id);
    }

    public bool IsValid { get; private set; }
    public bool IsActive { get; private set; }
    public EntityId ParentId { get; set; }
    public EntityId DestroyerId { get; set; }
    public CardId SourceId { get; }
    public PlayerId PlayerId { get; set; }
    public int Level { get; set; }
    public int ChildrenCount { get; set; }
    public Vector2 BubbleOffsetOverride { get; private set; }
    public float LifeTime => (float)(clock.Unscaled - unscaledSpawnTime);
    public abstract int Size { get; }
    public abstract float PhysicsRadius { get; }
    protected abstract float DefaultHeight { get; }

    /// <summary>Fixed while the match runs.</summary>
    public EntityId EntityId
    {
        get => entityId;
        set
        {
            if (gameController.IsGameRunning) throw new InvalidOperationException("Can't set entity id: Game is running");
            entityId = value;
            if (View != null) View.EntityId = value;
        }
    }

    public float Height
    {
        get
        {
            if (IsSeen) return View!.HitTarget.Pose.Position.Y;
            EngineConsole.LogError("Can't get height: Entity invalid or view not exists");
            return DefaultHeight;
        }
    }

    /// <summary>Null before Init, for an entity that was dead from the beginning, and after its end.</summary>
    public EntityBehaviour? View { get; private set; }

    /// <summary>Replaced as a whole, so that a walk over them is not disturbed.</summary>
    IModule[] Modules { get; set; } = [];

    public Vector2 Position
    {
        get
        {
            if (!IsSeen) EngineConsole.LogError($"[{EntityId}] Entity doesn't have a view or invalid, but position requested");
            return position;
        }
        set
        {
            position = value;
            if (IsSeen) View!.Object.Pose.Position = new(value.X, View.Object.Pose.Position.Y, value.Y);
            else EngineConsole.LogError($"[{EntityId}] Entity doesn't have a view or invalid but is trying set a position");
        }
    }

    public PhysicsCell PhysicPosition => Map.PhysicsWorldToCell(Position);

    public Quaternion Rotation
    {
        get
        {
            if (!IsSeen) EngineConsole.LogError("Entity doesn't have a view or invalid, but rotation requested");
            return IsSeen ? View!.Object.Pose.Rotation : rotation;
        }
        set
        {
            rotation = value;
            if (IsSeen) View!.Object.Pose.Rotation = value;
            else EngineConsole.LogError("Entity doesn't have a view or invalid but is trying set a rotation");
        }
    }

    bool IsSeen => IsValid && View.Exists();

    /// <summary>Builds the view and the modules. If one of them can't be built, nothing of the entity stays.</summary>
    public virtual void Init()
    {
        unscaledSpawnTime = clock.Unscaled;
        if (!IsValid) return;
        try
        {
            Build();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Once a frame: the modules whose time has come think. What one of them breaks stops no other.</summary>
    public virtual void Tick()
    {
        schedule.Advance(clock.Scaled);
        foreach (var module in Modules)
            try
            {
                if ((IsActive || module.AllowInactive) && IsOn(module) && schedule.IsDue(module.UpdateMode, out float dt)) module.Think(dt);
            }
            catch (Exception error)
            {
                EngineConsole.LogError($"Caught exception in the module {module}");
                EngineConsole.LogException(error);
            }
    }

    public virtual void Activate()
    {
        IsActive = true;
        Tell(ActivateIfOn, "activate");
    }

    public virtual void Deactivate() => Rest();

    public void SwitchModule(IModule module, bool isOn)
    {
        if (isOn == IsOn(module)) return;
        switchedOff = isOn ? [.. switchedOff.Except([module])] : [.. switchedOff, module];
        if (!IsActive) return;
        if (isOn) module.Activate();
        else module.Deactivate();
    }

    public void Destroy()
    {
        End();
        LeaveView();
        if (!IsType(EntityTypeEnum.Nexus)) return;
        EngineConsole.Log($"Nexus state change to {Constants.maxNexusStates} (destroyed)");
        eventDispatcher.Trigger(new OnNexusStateChanged(this, Constants.maxNexusStates));
    }

    public void Dispose()
    {
        End();
        DestroyView();
        GC.SuppressFinalize(this);
    }

    public Vector2 GetLastPosition() => position;
    public SceneObject? GetTransform() => View?.Object;
    public SceneObject? GetViewTransform() => View?.Skin.SceneObject;
    public abstract bool IsType(EntityTypeEnum type);
    public abstract IEnumerable<MapCell> GetPositions();

    public virtual void LookAt(Vector2 position) => View?.Object.Pose.LookAt(new(position.X, View.Object.Pose.Position.Y, position.Y));

    public virtual Task DOLookAt(IEntity entity, float time)
    {
        LookAt(entity.Position);
        return Task.CompletedTask;
    }

    public void SetEffect(string effectId, bool show) => View?.SetEffect(effectId, show);
    public void SetAnimationTrigger(string animation) => View?.SetAnimationTrigger(animation);
    public void ResetAnimationTrigger(string animation) => View?.ResetAnimationTrigger(animation);
    public void SetAnimatorSpeed(float value, object source) => View?.SetAnimatorSpeed(value, source);
    public void ResetAnimatorSpeed(object source) => View?.ResetAnimatorSpeed(source);

    public bool HasModuleComponent<U>() where U : class => cacheModules.ContainsKey(typeof(U));
    public U? GetModuleComponent<U>() where U : class => GetModuleComponent(typeof(U)) as U;
    public IModule? GetModuleComponent(Type type) => cacheModules.GetValueOrDefault(type);

    public override string ToString() => $"{EntityId} ({GetType().FullName})";

    protected abstract EntityBehaviour CreateView(Vector2 position);

    /// <summary>Decides what happens to the view when the entity is destroyed in the match.</summary>
    protected abstract void LeaveView();

    /// <summary>Plays the entity's death, then removes its view.</summary>
    protected async Task Fall(float seconds)
    {
        if (View is not { } view) return;
        view.ResetAnimatorSpeed(null);
        view.SetAnimationTrigger("Dead");
        await Wait.Seconds(seconds, Timing.Scaled, view.Object.Life);
        DestroyView();
    }

    protected void DestroyView()
    {
        View?.Object.Destroy();
        View = null;
    }

    /// <summary>Puts on the colours of its owner.</summary>
    protected void SetSkin() => Helper.SetSkin(View?.Skin, Helper.GetPlayerFaction(gameService, PlayerId), settings);

    /// <summary>The modules find each other only when all are there.</summary>
    void Build()
    {
        View = CreateView(position);
        BubbleOffsetOverride = View.BubbleOffsetOverride;
        foreach (var definition in sourceDef.Modules) AddModule(definition);
        foreach (var module in Modules) module.OnAllModulesInitialized();
        schedule = new(clock.Scaled);
        if (GetModuleComponent<IAttacker>() is { } attacker) attacker.Muzzle = View.Muzzle;
        if (GetModuleComponent<ComebackModule>()?.AttackSimpleModule is { } comeback) comeback.Muzzle = View.Muzzle;
    }

    /// <summary>Makes the entity's own module of a definition. Of several of one kind only the last can be looked up.</summary>
    void AddModule(IModule definition)
    {
        var module = moduleFactory.Create(definition, this);
        Modules = [.. Modules, module];
        cacheModules[module.GetType()] = module;
        foreach (var contract in module.GetType().GetInterfaces()) cacheModules[contract] = module;
    }

    bool IsOn(IModule module) => Array.IndexOf(switchedOff, module) < 0;

    void ActivateIfOn(IModule module)
    {
        if (IsOn(module)) module.Activate();
    }

    void Rest()
    {
        IsActive = false;
        Tell(static module => module.Deactivate(), "deactivate");
    }

    void End()
    {
        Rest();
        Tell(static module => module.Dispose(), "dispose"); // A module may start parts here, so the entity is valid still.
        Modules = [];
        IsValid = false;
    }

    /// <summary>Calls all modules, even if one of them fails.</summary>
    protected void Tell(Action<IModule> call, string what)
    {
        foreach (var module in Modules)
            try
            {
                call(module);
            }
            catch (Exception error)
            {
                EngineConsole.LogError($"Failed to {what} module {module}");
                EngineConsole.LogException(error);
            }
    }
}
