/*
 * Default is the zero value, which AttackModule.AttackType has unless data sets it.
 */
namespace Halden.Combat.Modules;

public enum AttackTypeEnum
{
    Default,
    RoundRobin,
    Random,
    Farthest
}
