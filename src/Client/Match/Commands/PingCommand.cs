/*
 * A request to the lobby back end that carries no data, not even a time.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Lobby, "xserver.ping")]
public sealed class PingCommand : IData;
