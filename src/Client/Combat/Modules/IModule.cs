using Halden.Combat.Entities;
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>One behaviour of a tower or unit.</summary>
public interface IModule : IData, IDisposable
{
    /// <summary>Thinks also while its entity is not active.</summary>
    bool AllowInactive { get; }
    ModuleUpdateMode UpdateMode { get; }

    void Activate();
    /// <summary>Also the first step of its entity's end.</summary>
    void Deactivate();
    /// <param name="dt">Game time since modules of its mode last thought.</param>
    void Think(float dt);
    /// <summary>From now on it finds the other modules of its entity.</summary>
    void OnAllModulesInitialized();
    /// <summary>Before the owner changes.</summary>
    void OnOwnerChange(PlayerId newPlayerId, IEntity? source);
    void OnOwnerChanged(PlayerId oldPlayerId, IEntity? newOwner);
}
