using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>One behaviour of a tower or unit.</summary>
public interface IModule : IData;
