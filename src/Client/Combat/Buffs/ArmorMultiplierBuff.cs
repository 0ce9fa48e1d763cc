namespace Halden.Combat.Buffs;

/// <summary>Lasts as long as its target.</summary>
public sealed class ArmorMultiplierBuff : BuffDef
{
    public override bool IsOver => false;
    public override bool IsBetter(IBuff other) => true;
}
