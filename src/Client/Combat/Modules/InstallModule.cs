namespace Halden.Combat.Modules;

public sealed class InstallModule : BuffModule;
