using Engine;
using Quillfen.Stratum.Events;

namespace Halden.App.States;

/// <summary>Carries the game from its start to the menu, into matches and back. Windows and controllers ask it, never the machine itself.</summary>
public sealed class GlobalStateController : IDefaultBindGlobal
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    public void Restart() => eventDispatcher.Trigger<OnRestart>();
}
