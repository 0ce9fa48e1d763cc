namespace Halden.App;

/// <summary>A definition out of the data files.</summary>
public interface IGameDef
{
    string Id { get; }
}
