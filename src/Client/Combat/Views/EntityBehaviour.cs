using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Models;
using Halden.Common;

namespace Halden.Combat.Views;

/// <summary>Shows one entity: its model and the points that shots leave from and aim at.</summary>
public sealed class EntityBehaviour : Component
{
    readonly Dictionary<object, float> animatorSpeed = [];

    public EntityBehaviour(Model model)
    {
        Skin = new(model);
        Object.Add(model.Object);
    }

    public Skin Skin { get; }
    public SceneObject Muzzle => Skin.Model.Muzzle;
    public SceneObject HitTarget => Skin.Model.HitTarget;
    public LookAtEnum LookMode { get; init; } = LookAtEnum.Always;
    public Vector2 BubbleOffsetOverride { get; init; }
    public EntityId EntityId { get; set; }
    public IEntity? Entity { get; private set; }

    public void SetEntity(IEntity entity, Vector3 point)
    {
        (Entity, EntityId) = (entity, entity.EntityId);
        Object.Pose.Position = point;
        UpdateName();
    }

    public void UpdateName() => Object.Name =
        (Entity!.IsType(EntityTypeEnum.Tower) ? "tower_" : Entity.IsType(EntityTypeEnum.Pawn) ? "pawn_" : Entity.IsType(EntityTypeEnum.Spell) ? "spell_" : "entity_") + EntityId;

    public void SetAnimationTrigger(string name) => Skin.Model.Animator.SetTrigger(name);
    public void ResetAnimationTrigger(string name) => Skin.Model.Animator.ResetTrigger(name);

    /// <summary>Of all that ask for a speed the slowest one counts.</summary>
    public void SetAnimatorSpeed(float value, object source)
    {
        animatorSpeed[source] = value;
        UpdateSpeed();
    }

    /// <param name="source">Null for all.</param>
    public void ResetAnimatorSpeed(object? source)
    {
        if (source == null) animatorSpeed.Clear();
        else animatorSpeed.Remove(source);
        UpdateSpeed();
    }

    public void SetEffect(string effectId, bool show) { }

    void UpdateSpeed() => Skin.Model.Animator.Speed = animatorSpeed.Count == 0 ? 1 : Math.Min(1, animatorSpeed.Values.Min());
}
