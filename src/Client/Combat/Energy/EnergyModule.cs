/*
 * Registers a tower with the energy controller once all its modules exist, and again after a
 * change of owner. Each frame Think asks the controller for a path from a provider; the first time
 * there is none, the module marks the energy as lost, stops its tower's area and asks no more
 * until Register clears the mark. The flags set on this way decide what the node properties
 * answer, and whether Dispose shows an effect.
 */
using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Views;
using Halden.Common;
using Halden.Match;
using Halden.Match.Bubbles;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Energy;

/// <summary>Makes its tower a node of the energy network. Without energy it feeds nobody and opens no ground.</summary>
public sealed class EnergyModule : BaseModule, IEnergyConsumer
{
    [ZInject] readonly BubbleFactory bubbleFactory = null!;
    [ZInject] readonly EffectFactory effectFactory = null!;
    [ZInject] readonly EnergyController energyController = null!;
    [ZInject] readonly GameService gameService = null!;

    bool isRegistered, isDeactivated, lossEnergy, wasConnected;

    [DataName("is_root")] public bool IsRoot { get; init; }
    /// <summary>Shown when the tower goes after it lost its energy.</summary>
    [DataName("effect_blueprint")] public string EffectBlueprintId { get; init; } = "";
    [DataName("effect_lifetime")] public float EffectLifeTime { get; init; } = 1;
    [DataName("effect_offset")] public Vector2 EffectOffset { get; init; } = new(0, 50);
    [DataName("effect_color")] public Rgba EffectColor { get; init; } = new(1, 1, 1, 0);

    /// <summary>
    /// Lets Think run while the tower is not active, so a lost path is noticed then too.
    /// </summary>
    public override bool AllowInactive => true;
    public override ModuleUpdateMode UpdateMode => ModuleUpdateMode.EveryFrame;

    public EntityId EntityId => Parent.EntityId;
    public EntityId ParentId => Parent.ParentId;
    public PlayerId PlayerId => Parent.PlayerId;
    /// <summary>
    /// Takes the last stored position, which can be read without a view; the entity's Position
    /// would log an error then.
    /// </summary>
    public Vector2 Position => Parent.GetLastPosition();
    public bool IsValidNode => isRegistered && !lossEnergy;
    public bool CanTransferEnergy => !isDeactivated && !lossEnergy;
    public bool ProvideEnergy => IsRoot;
    public bool CanChangeOwner => Parent.IsType(EntityTypeEnum.Derelict);
    public bool HasEnergy => Parent.IsActive;
    public void ConsumeEnergy() { }

    public override void OnAllModulesInitialized() => Register();
    public override void Deactivate() => isDeactivated = true;
    public override void OnOwnerChange(PlayerId newPlayerId, IEntity? newOwner) => energyController.UnregisterNode(this);

    /// <summary>The tower now gets its energy from its new parent, and may have some again.</summary>
    public override void OnOwnerChanged(PlayerId oldPlayerId, IEntity? newOwner) => Register();

    public override void Think(float dt)
    {
        // Before the controller is ready a missing path proves nothing, and counting it would mark
        // the tower as lost for good.
        if (lossEnergy || !energyController.IsInitService) return;
        if (energyController.HasPathFromProvider(this))
        {
            wasConnected = true;
            return;
        }
        // Set before the call, so the area is stopped once and not again each frame.
        lossEnergy = true;
        Parent.GetModuleComponent<AreaModule>()?.Deactivate();
    }

    public override void Dispose()
    {
        // A tower that never had a path goes without the effect. The entity is still valid here,
        // because it disposes its modules before it drops them.
        if (lossEnergy && wasConnected && EffectBlueprintId != "" && gameService.IsValidGame)
        {
            effectFactory.Show(EffectBlueprintId, Parent.GetPoint(Heights.Effect), EffectLifeTime, Parent);
            bubbleFactory.CreateDestroyEffect("bubbles/no_energy", Parent.GetPoint(Heights.Effect), EffectLifeTime).Forget();
        }
        energyController.UnregisterNode(this);
        isRegistered = false;
    }

    void Register()
    {
        energyController.RegisterNode(this);
        isRegistered = true;
        lossEnergy = false;
    }
}
