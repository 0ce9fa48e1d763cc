/*
 * Behaves as AttackModule does; only its type sets it apart.
 */
namespace Halden.Combat.Modules;

public sealed class RevolverAttackModule : AttackModule;
