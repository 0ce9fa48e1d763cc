/*
 * Kinds of target, one bit each, so that several combine.
 */
namespace Halden.Combat.Modules;

[Flags]
public enum TargetTypeEnum
{
    None = 0,
    Tower = 1,
    Pawn = 2,
    Nexus = 4,
    Self = 8,
    Fort = 16,
    Tiles = 32,
    All = -1
}
