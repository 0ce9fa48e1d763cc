/*
 * Adds nothing to BaseModule, so only its type sets it apart.
 */
namespace Halden.Combat.Modules;

public sealed class DestroyMineModule : BaseModule;
