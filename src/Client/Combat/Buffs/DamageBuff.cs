namespace Halden.Combat.Buffs;

public sealed class DamageBuff : BuffDef;
