/*
 * Refuses every entity, so a Buffer that picks entities never gives it.
 */
using Halden.Combat.Entities;

namespace Halden.Combat.Buffs;

public sealed class DamageBuff : BuffDef
{
    public override bool IsValidTarget(IEntity entity) => false;
}
