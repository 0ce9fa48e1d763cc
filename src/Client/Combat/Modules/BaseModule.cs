using Halden.Combat.Entities;

namespace Halden.Combat.Modules;

public abstract class BaseModule : GameDef, IModule
{
    /// <summary>The entity that owns this copy; none in a definition.</summary>
    public IEntity? Parent { get; private set; }
}
