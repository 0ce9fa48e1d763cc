using Engine;
using Halden.Combat.Entities;

namespace Halden.Combat.Modules;

/// <summary>Makes an entity's own module out of a definition.</summary>
public sealed class ModuleFactory(Scope container)
{
    public IModule Create(IModule source, IEntity parent)
    {
        var module = BaseModule.Create((BaseModule)source, parent);
        container.Fill(module);
        module.Initialize(parent);
        return module;
    }
}
