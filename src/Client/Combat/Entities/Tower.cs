/*
 * Joins a building's modules, its view and its turning head. Init gives it the look of a building
 * site and faces it towards the opposing side, Activate ends that look, Deactivate brings it back,
 * and LeaveView makes it fall or leaves a ruin. Each turn goes through Turn into the one head
 * field, which Tick advances on the scaled clock, so a later turn replaces an earlier one. Turns
 * and the building look are skipped while there is no view.
 */
using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Combat.Buffs;
using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Combat.Views;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Match.Bubbles;
using Halden.Services.Audio;

namespace Halden.Combat.Entities;

/// <summary>Every building: nexuses, towers of cards, neutral towers, gates. It stands see-through until it is activated.</summary>
public sealed class Tower(TowerParameters par)
    : BaseEntity<TowerModel>(
        par.Model, par.EntityId, par.ParentId, par.PlayerId, GetCenter(par.Positions), par.IsValid, par.Level),
    ITower
{
    const float fallSeconds = 1, headSeconds = .1f;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly BubbleFactory bubbleFactory = null!;
    [ZInject] readonly BuffController buffController = null!;
    [ZInject] readonly EffectFactory effectFactory = null!;
    [ZInject] readonly EntityService entityService = null!;

    /// <summary>
    /// Kept once, because par.Positions builds a new array at each reading. The footprint does not
    /// follow a later change of Position.
    /// </summary>
    readonly MapCell[] sourcePositions = par.Positions;
    Turning head;

    public override int Size => sourceDef.Size;
    public override float PhysicsRadius => sourceDef.PhysicalRadius;
    public MoveTypeEnum BlockTypes => sourceDef.BlockTypes;
    public bool IsEntity => true;
    public MapCell Cell => Map.WorldToCell(Position);
    protected override float DefaultHeight => Heights.Tower;

    public override IEnumerable<MapCell> GetPositions() => sourcePositions;

    /// <summary>
    /// The arms match exact values. Anything else, combined flags included, is tested against
    /// AdditionalType: Fort is true if its bit 64 is set there, and Unknown, being 0, is false.
    /// </summary>
    public override bool IsType(EntityTypeEnum type) => type switch
    {
        EntityTypeEnum.Tower => true,
        EntityTypeEnum.Nexus => par.IsNexus,
        EntityTypeEnum.EnergyProvider => GetModuleComponent<EnergyModule>()?.IsRoot == true,
        EntityTypeEnum.EnergyConsumer => HasModuleComponent<IEnergyConsumer>(),
        EntityTypeEnum.Derelict => HasModuleComponent<IDerelict>(),
        EntityTypeEnum.Victim => HasModuleComponent<IVictim>(),
        EntityTypeEnum.Obstacle => BlockTypes != MoveTypeEnum.None,
        EntityTypeEnum.WaveSpawner => sourceDef.Tag == CardTag.SurvivalPortal,
        _ => (sourceDef.AdditionalType & type) != 0,
    };

    public override void Init()
    {
        base.Init();
        if (!IsValid) return;
        SetBuildEffect(true);
        SetSkin();
        // The presets of the level can answer even if no opposing nexus is in the registry. When
        // nothing is found, the head keeps its direction.
        var ahead = par.IsNexus ? FindOpposingPreset() : entityService.GetNexus(Helper.GetOpponentId(gameService, PlayerId))?.Position;
        if (ahead is { } point) LookAt(point);
    }

    public override void Tick()
    {
        // Must come before LookAt below: a turn advanced at the very time it began has done no
        // part of its way, so a head that is aimed anew in every frame would stand still. With
        // frames of 0.02 s, 0.2 of the 0.1 s has passed, which OutQuad eases to 0.36 of the way
        // left.
        head.Advance(clock.Scaled);
        base.Tick();
        if (View is not { LookMode: LookAtEnum.Always }) return;
        // A frozen tower begins no new turn, but one under way still ends.
        if (GetModuleComponent<AttackModule>()?.GetLookTarget() is { IsAlive: true } target && !buffController.IsFreeze(EntityId))
            LookAt(target.Parent.Position);
    }

    public override void Activate()
    {
        base.Activate();
        if (!IsValid) return;
        if (gameService.IsValidGame && PlayerId == gameService.PlayerId) audioController.PlaySound(AudioConstant.towerActivate);
        SetBuildEffect(false);
    }

    public override void Deactivate()
    {
        base.Deactivate();
        SetBuildEffect(true);
    }

    public override void LookAt(Vector2 position) => Turn(position, headSeconds);

    public override Task DOLookAt(IEntity entity, float time)
    {
        // Without a head there is nothing to wait for. Otherwise the wait runs on scaled time like
        // the turn, and keeps its length even if another LookAt replaces that turn.
        if (View?.Skin.TowerHead == null) return Task.CompletedTask;
        Turn(entity.Position, time);
        return Wait.Seconds(time, Timing.Scaled, entityService.Life);
    }

    public void ChangeOwner(PlayerId playerId, IEntity? owner)
    {
        // Modules hear of the change twice. This first call comes while PlayerId is still the old
        // one, so that AreaModule can give back its areas under the player who opened them; the
        // second lets it open them for the new one.
        Tell(module => module.OnOwnerChange(playerId, owner), "prepare a new owner for");
        var oldPlayerId = PlayerId;
        PlayerId = playerId;
        SetSkin();
        Tell(module => module.OnOwnerChanged(oldPlayerId, owner), "change the owner of");
        if (PlayerId != oldPlayerId && HasModuleComponent<IVictim>()) bubbleFactory.Create(this).Forget();
    }

    /// <summary>A nexus stays as a ruin until the match is over; any other tower falls.</summary>
    protected override void LeaveView()
    {
        // Grows with the footprint: size 1 gives scale 1, size 2 gives 1.5, size 3 gives 2.
        effectFactory.Show("effect_boom", this.GetPoint(Heights.Effect), fallSeconds, null).Pose.LocalScale = new((1 + Size) / 2f);
        if (!par.IsNexus) Fall(fallSeconds).Forget();
        else if (gameService.IsValidGame) View?.ResetAnimatorSpeed(null);
        else DestroyView();
    }

    /// <summary>While it is built it stands still and lets the ground show through.</summary>
    void SetBuildEffect(bool enable)
    {
        if (View == null) return;
        // The tower names itself as the source of speed 0. The slowest source counts, so the
        // animation rests until this same source is reset.
        if (enable) View.SetAnimatorSpeed(0, this);
        else View.ResetAnimatorSpeed(this);
        View.Skin.SetUnderConstruction(enable);
    }

    void Turn(Vector2 position, float seconds)
    {
        if (View is { Skin: { TowerHead: { } turning } skin }) head.Begin(turning, position - GetLastPosition(), skin.LookUpwards, seconds, clock.Scaled);
    }

    Vector2? FindOpposingPreset()
    {
        // Takes the first nexus preset of another faction; null without a game, a level or such a
        // preset.
        var faction = Helper.GetPlayerFaction(gameService, PlayerId);
        return gameService.CurrentGame?.Level?.Map.Entities.FirstOrDefault(preset => preset.IsNexus && preset.Faction != faction) is { } opposing
            ? Map.CellToWorld2D(opposing.Position)
            : null;
    }

    protected override EntityBehaviour CreateView(Vector2 position)
    {
        var created = entityViewFactory.Spawn(this, new(position.X, Heights.Tower, position.Y));
        // In PvE each nexus is turned by half a circle, in other modes only those of other
        // players.
        if (par.IsNexus && (gameService.GameMode == GameModeEnum.PvE || PlayerId != gameService.PlayerId))
            created.Object.Pose.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);
        return created;
    }

    /// <summary>
    /// The mean of the cells' points: 3 and 4 on an axis give 3.5. An empty array would give NaN.
    /// </summary>
    static Vector2 GetCenter(MapCell[] cells) => cells.Aggregate(Vector2.Zero, static (sum, cell) => sum + Map.CellToWorld2D(cell)) / cells.Length;
}
