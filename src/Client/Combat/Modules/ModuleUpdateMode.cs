namespace Halden.Combat.Modules;

/// <summary>How often a module thinks.</summary>
public enum ModuleUpdateMode
{
    /// <summary>About once a second.</summary>
    Default,
    EveryFrame,
    /// <summary>Every 0.15 seconds.</summary>
    CustomDelta
}
