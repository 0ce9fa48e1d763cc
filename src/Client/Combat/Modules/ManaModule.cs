using Engine;
using Halden.Art;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Data;
using Halden.Data.Settings;
using Halden.Match;
using Halden.Match.Bubbles;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;

namespace Halden.Combat.Modules;

/// <summary>A source of mana: the nexus and the mana towers. The server gives; the client shows when the next gift is due.</summary>
public sealed class ManaModule : BaseModule
{
    [ZInject] readonly BubbleFactory bubbleFactory = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly ManaController manaController = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;

    double nextTime;
    int count;

    [DataName("amount")] public int Amount { get; set; } = 1;
    /// <summary>What the source gives in all; -1 has no end.</summary>
    [DataName("max_amount")] public int MaxAmount { get; init; } = -1;
    [DataName("cooldown")] public float CooldownPvp { get; set; } = 5;
    [DataName("cooldown_pve")] public float CooldownPve { get; set; } = 5;

    public override ModuleUpdateMode UpdateMode => ModuleUpdateMode.EveryFrame;

    public float Cooldown
    {
        get => gameService.GameMode == GameModeEnum.PvE ? CooldownPve : CooldownPvp;
        private set
        {
            if (gameService.GameMode == GameModeEnum.PvE) CooldownPve = value;
            else CooldownPvp = value;
        }
    }

    public override void OnAllModulesInitialized() => eventDispatcher.Trigger(new OnPlayerManaSourceChanged(Parent));

    public override void Activate()
    {
        nextTime = clock.Scaled + Cooldown;
        if (Parent.IsType(EntityTypeEnum.Nexus)) nextTime += serverSettingsService.GetMatchStartDelay(gameService.GameMode);
        eventDispatcher.Subscribe<OnSourceChangeMana>(OnChangeManaWithSource);
    }

    public override void Deactivate() => eventDispatcher.Unsubscribe<OnSourceChangeMana>(OnChangeManaWithSource);

    /// <summary>The countdown stands still while the owner's mana is full, or while the source has no owner.</summary>
    public override void Think(float dt)
    {
        if (Parent.PlayerId == Constants.noPlayer || manaController.GetManaAmount(Parent.PlayerId) == manaController.GetMaxMana()) nextTime += dt;
    }

    public override void OnOwnerChanged(PlayerId oldPlayerId, IEntity? newOwner)
    {
        if (Parent.PlayerId != oldPlayerId && (oldPlayerId == gameService.PlayerId || Parent.PlayerId == gameService.PlayerId))
            eventDispatcher.Trigger(new OnPlayerManaSourceChanged(Parent));
    }

    /// <summary>Keeps the time that has already passed.</summary>
    public void SetCooldown(float value)
    {
        nextTime += value - Cooldown;
        Cooldown = value;
    }

    public void SetAmount(int newAmount) => Amount = newAmount;
    public int GetRemain() => MaxAmount - count;
    public void SetRemain(int remain) => count = MaxAmount - remain;
    public int GetManaValue() => Math.Max(0, GetRemain());
    public float GetAllManaProgress() => MaxAmount > 0 ? (float)count / MaxAmount : 0;

    /// <summary>From 0 to 1, when the next mana is due.</summary>
    public float GetProgress() => Cooldown > 0 ? 1 - Math.Clamp((float)(nextTime - clock.Scaled) / Cooldown, 0, 1) : 1;

    void OnChangeManaWithSource(OnSourceChangeMana change)
    {
        if (change.SourceId != Parent.EntityId) return;
        count += change.Delta;
        nextTime = clock.Scaled + Cooldown;
        (Parent as ITowerOrPawn)?.SetAnimationTrigger("Attack"); // A figure shows its gift of mana with its attack motion.
        if (Parent.PlayerId == gameService.PlayerId && !Parent.IsType(EntityTypeEnum.Nexus) && gameService.CurrentGame is { HasMana: true })
            bubbleFactory.CreateResourceChangeEffect(Parent, Parent.GetPoint(Heights.Effect), change.Delta, ChangeResourceEnum.Mana).Forget();
        eventDispatcher.Trigger(new OnPlayerManaSourceChanged(Parent));
    }
}
