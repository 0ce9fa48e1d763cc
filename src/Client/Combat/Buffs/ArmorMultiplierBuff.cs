namespace Halden.Combat.Buffs;

public sealed class ArmorMultiplierBuff : BuffDef;
