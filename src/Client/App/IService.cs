using Engine;

namespace Halden.App;

/// <summary>A singleton that prepares itself at every start and restart, after the data files are up to date and before the player's state arrives.</summary>
public interface IService : IDefaultBindGlobal
{
    Task LoadService(CancellationToken token);
}
