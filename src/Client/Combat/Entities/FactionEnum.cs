namespace Halden.Combat.Entities;

/// <summary>A side, seen from the local player.</summary>
public enum FactionEnum
{
    Neutral,
    Player,
    Enemy
}
