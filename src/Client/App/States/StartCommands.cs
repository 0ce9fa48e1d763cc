using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.App.States;

/// <summary>Asks for all that the player owns; it comes as pushes, the last one being <see cref="OnSyncEndCommand"/>.</summary>
[CommandData(BackEnum.Game, "xserver.game_start")]
public sealed class StartGameCommand : IData;

[CommandData("xclient.sync.end")]
public sealed class OnSyncEndCommand : IData;

/// <summary>The lobbies whose distance a match start measures.</summary>
[CommandData("xclient.sync.lobbies")]
public sealed class OnSyncPingTableCommand : IData
{
    [DataName("data")] public string[] data = [];
}

/// <summary>The same account plays somewhere else.</summary>
[CommandData("xclient.go_away")]
public sealed class OnAlreadyConnectCommand : IData;
