/*
 * Behaves as BaseModule does; only its type sets it apart.
 */
namespace Halden.Combat.Modules;

public sealed class SpawnStorageModule : BaseModule;
