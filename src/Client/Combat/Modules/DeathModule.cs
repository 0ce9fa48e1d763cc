namespace Halden.Combat.Modules;

public sealed class DeathModule : BuffModule;
