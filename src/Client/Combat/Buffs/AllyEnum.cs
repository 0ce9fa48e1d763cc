namespace Halden.Combat.Buffs;

/// <summary>A side, seen from the entity that carries the buff.</summary>
public enum AllyEnum
{
    All = 1,
    Player = 2,
    Enemy = 3
}
