namespace Halden.Combat.Modules;

/// <summary>What an entity does when it falls. The parts outlive it.</summary>
public sealed class DeathModule : BuffModule
{
    public override void Dispose()
    {
        Run(entityService.Life);
        base.Dispose();
    }
}
