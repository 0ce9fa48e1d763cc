using Halden.Combat.Modules;

namespace Halden.Combat.Entities;

/// <summary>What is made of modules. They are found by their class and by each of their interfaces, not by base classes.</summary>
public interface IModular
{
    bool HasModuleComponent<U>() where U : class;
    U? GetModuleComponent<U>() where U : class;
    IModule? GetModuleComponent(Type type);
}
