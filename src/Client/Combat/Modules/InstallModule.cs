using Halden.Combat.Entities;

namespace Halden.Combat.Modules;

/// <summary>What an entity does when it comes.</summary>
public sealed class InstallModule : BuffModule
{
    public override void Initialize(IEntity parent)
    {
        base.Initialize(parent);
        Run();
    }
}
