/*
 * Tells the lobby back end that this client is ready, naming the match by its key.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>The battlefield is built.</summary>
[CommandData(BackEnum.Lobby, "xserver.client_ready")]
public sealed class ClientReadyCommand : IData
{
    [DataName("match_key")] public string matchKey = "";
}
