/*
 * Tells Buffer.GetTargets where to look: the owner alone, a rectangle or a circle.
 */
namespace Halden.Combat.Buffs;

public enum BufferTypeEnum
{
    Area = 1,
    Target = 2,
    FadingArea = 3,
    TargetsInArea = 4,
    RectArea = 5
}
