/*
 * Adds a wave sign to the entity bubble and shifts it along with the unit's view. SetEntity finds
 * the view and the unit's parent before it hands over to the base class, which already computes a
 * position.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Registry;
using Halden.Combat.Views;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>Over a unit. Those that a wave brings carry its sign.</summary>
public sealed class MobBubble(SideTone side) : EntityBubble(side, HealthBar.Unit())
{
    [ZInject] readonly EntityService entityService = null!;

    readonly Image waveIcon = Icon("wave", 30);

    EntityBehaviour? view;

    public override void SetEntity(IEntity entity)
    {
        view = entity.GetTransform()?.Get<EntityBehaviour>();
        // A unit whose parent is not found gets no sign.
        waveIcon.Object.Active = entityService.GetEntity(entity.ParentId)?.IsType(EntityTypeEnum.WaveSpawner) == true;
        base.SetEntity(entity);
    }

    protected override Component Build() => base.Build().With(waveIcon.Pin(.5f, .5f, 0, 44));
    /// <summary>
    /// Without a view there is no shift.
    /// </summary>
    protected override Vector3 GetPosition() => base.GetPosition() + (view?.Aside ?? default);
}
