using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.App.States;

/// <summary>Asks for all that the player owns; it comes as pushes, the last one being <see cref="OnSyncEndCommand"/>.</summary>
[CommandData(BackEnum.Game, "xserver.game_start")]
public sealed class StartGameCommand : IData;

[CommandData("xclient.sync.end")]
public sealed class OnSyncEndCommand : IData;
