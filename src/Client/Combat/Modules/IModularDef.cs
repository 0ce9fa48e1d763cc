namespace Halden.Combat.Modules;

public interface IModularDef
{
    /// <summary>The definitions, in the order in which an entity holds its modules.</summary>
    IReadOnlyCollection<IModule> Modules { get; }
}
