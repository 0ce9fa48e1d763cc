using Halden.App;
using Halden.Combat.Modules;

namespace Halden.Combat.Entities;

/// <summary>What a card or unit of the catalogue offers to the entities built from it. All of them share it.</summary>
public interface IEntityModel : IGameDef, IModularDef, IDisposable
{
    /// <summary>A copy with the same definitions of modules.</summary>
    IEntityModel Clone();
}
