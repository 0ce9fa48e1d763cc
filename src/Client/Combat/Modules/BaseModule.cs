using Halden.Combat.Entities;
using Halden.Common;

namespace Halden.Combat.Modules;

/// <summary>
/// A definition, and the copy of it that works for one entity. The copy is made, its [ZInject] fields are filled, then it
/// is initialized; it ends with its entity.
/// </summary>
public abstract class BaseModule : GameDef, IModule
{
    /// <summary>The entity that owns this copy; a definition has none.</summary>
    public IEntity Parent { get; private set; } = null!;

    public virtual bool AllowInactive => false;
    public virtual ModuleUpdateMode UpdateMode => ModuleUpdateMode.Default;

    public static BaseModule Create(BaseModule sourceDef, IEntity parent)
    {
        var copy = (BaseModule)sourceDef.MemberwiseClone();
        copy.Parent = parent;
        copy.Detach();
        return copy;
    }

    /// <summary>The other modules may be missing still.</summary>
    public virtual void Initialize(IEntity parent) { }
    public virtual void Dispose() => GC.SuppressFinalize(this);
    public virtual void Activate() { }
    public virtual void Deactivate() { }
    public virtual void Think(float dt) { }
    public virtual void OnAllModulesInitialized() { }
    public virtual void OnOwnerChange(PlayerId newPlayerId, IEntity? newOwner) { }
    public virtual void OnOwnerChanged(PlayerId oldPlayerId, IEntity? newOwner) { }

    public override string ToString() => Parent is null ? GetType().Name : $"{Parent} ({GetType().Name})";

    /// <summary>Gives a fresh copy its own of everything that changes during a match: parts, levels, buffers.</summary>
    protected virtual void Detach() { }
}
