/*
 * Selects in AttackModule between single attacks and volleys, and when the delay applies.
 */
namespace Halden.Combat.Modules;

public enum ChargesTypeEnum
{
    OneByOne,
    ParallelRecharge,
    Volley
}
