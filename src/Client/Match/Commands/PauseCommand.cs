/*
 * Two requests without data to the lobby back end, to pause and to unpause.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Lobby, "xserver.pause")]
public sealed class PauseCommand : IData;

[CommandData(BackEnum.Lobby, "xserver.unpause")]
public sealed class UnpauseCommand : IData;
