namespace Halden.Combat.Modules;

public sealed class OwnerChangeModule : BuffModule;
