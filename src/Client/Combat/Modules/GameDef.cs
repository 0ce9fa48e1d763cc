using Halden.App;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>A definition out of the data files. What acts in a match is always a copy of it.</summary>
public abstract class GameDef : IGameDef, IData
{
    [DataName("id")] public string Id { get; init; } = "";
}
