/*
 * Signals by its mere arrival that the match server is ready.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.match.server_ready")]
public sealed class OnServerReadyCommand : IData;
