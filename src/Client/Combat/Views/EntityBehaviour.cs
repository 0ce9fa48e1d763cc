using System.Numerics;
using Engine;
using Halden.App;
using Halden.Art;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Views;

/// <summary>Shows one entity: its figure, the points that shots leave from and aim at, and its named effects.</summary>
public sealed class EntityBehaviour(FigureView figureView, Skin skin, params BehaviourEffectProxy[] behaviourEffects) : Component
{
    [ZInject] readonly GameService gameService = null!;

    /// <summary>Units of the interface that a cell of height takes in the battle.</summary>
    const float unitsOfHeight = 58;

    readonly Dictionary<string, BehaviourEffectProxy> effects = [];
    readonly Dictionary<object, float> animatorSpeed = [];
    Particles[] particleSystems = [];

    public Figure Figure => figureView.Figure;
    public Animator Animator => figureView.Animator;
    public Skin Skin => skin;
    public bool IsHidden { get => figureView.IsHidden; set => figureView.IsHidden = value; }
    public SceneObject Muzzle => figureView.Muzzle;
    public SceneObject HitTarget => figureView.HitTarget;
    public LookAtEnum LookMode { get; init; } = LookAtEnum.Always;
    /// <summary>Lifts what hangs over it above its figure, as the battle's camera sees it.</summary>
    public Vector2 BubbleOffsetOverride => new(0, (Object.Pose.Position.Y + Figure.Height * Figure.FieldScale.Y) * unitsOfHeight);
    /// <summary>Carries the figure and all that goes with it.</summary>
    public SceneObject Stand { get; } = new("stand");
    /// <summary>From the entity's true place to where it is drawn.</summary>
    public Vector3 Aside { get; private set; }
    public EntityId EntityId { get; set; }
    public IEntity? Entity { get; private set; }

    protected override void Created()
    {
        particleSystems = [.. Object.GetBelow<Particles>()];
        foreach (var effect in behaviourEffects) effects[effect.EffectId] = effect;
    }

    protected override void Enabled()
    {
        IsHidden = false;
        Animator.ResetTriggers();
        Animator.Speed = 1;
        animatorSpeed.Clear();
    }

    public void SetEntity(IEntity entity, Vector3 point)
    {
        Entity = entity;
        EntityId = entity.EntityId;
        Object.Pose.Position = point;
        UpdateName();
    }

    public void StepAside(Vector3 aside)
    {
        Aside = aside;
        Stand.Pose.Position = Object.Pose.Position + aside;
    }

    public void UpdateName()
    {
        string kind = Entity!.IsType(EntityTypeEnum.Tower) ? "tower"
            : Entity.IsType(EntityTypeEnum.Pawn) ? "pawn"
            : Entity.IsType(EntityTypeEnum.Spell) ? "spell"
            : "entity";
        Object.Name = $"{kind}_{EntityId}";
    }

    public void SetAnimationTrigger(string name) => Animator.SetTrigger(name);
    public void ResetAnimationTrigger(string name) => Animator.ResetTrigger(name);

    /// <summary>Of all that ask for a speed the slowest one counts.</summary>
    /// <param name="source">Who asks; a request without a source holds until the next reset.</param>
    public void SetAnimatorSpeed(float value, object? source)
    {
        Animator.Speed = Math.Min(Animator.Speed, value);
        if (source != null) animatorSpeed[source] = value;
        EnableParticleEmitter(value != 0);
        if (Animator.Speed >= .5f) return;
        foreach (var particles in skin.AnimationParticles) particles.Stop();
    }

    /// <param name="source">Null for all.</param>
    public void ResetAnimatorSpeed(object? source)
    {
        if (source == null) animatorSpeed.Clear();
        else if (!animatorSpeed.Remove(source)) return;
        Animator.Speed = animatorSpeed.Count > 0 ? animatorSpeed.Values.Min() : 1;
        EnableParticleEmitter(true);
        if (Animator.Speed < .5f) return;
        foreach (var particles in skin.AnimationParticles) particles.Play();
    }

    public void EnableParticleEmitter(bool enable)
    {
        foreach (var particles in particleSystems) particles.Object.Active = enable;
    }

    public void SetEffect(string effectId, bool show)
    {
        if (effectId == "") return;
        if (!effects.ContainsKey(effectId) && ViewEffects.Make(effectId, skin, figureView) is { } made)
        {
            effects[effectId] = made;
            Stand.Add(made.Object);
        }
        if (effects.TryGetValue(effectId, out var effect)) effect.ChangeShow(show, Entity != null && Entity.PlayerId == gameService.PlayerId);
        else EngineConsole.LogError($"Can't find effect {effectId}");
    }

    /// <summary>Becomes what a player sees of a card before it is placed, or in its popup.</summary>
    public void SetPreviewColor(GameSettings settings)
    {
        Helper.SetSkin(skin, FactionEnum.Player, settings);
        foreach (var preview in skin.PreviewObjects)
            if (preview.SceneObject.Exists()) preview.SceneObject.Active = preview.IsActive;
            else EngineConsole.Log("Failed to set a preview color: State is null");
    }

    public void Flash() => figureView.Flash();
}
