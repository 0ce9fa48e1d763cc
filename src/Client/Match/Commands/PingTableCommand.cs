using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>How far away the servers for matches are.</summary>
[CommandData(BackEnum.Game, "xserver.ping_table")]
public sealed class PingTableCommand : IData
{
    /// <summary>Milliseconds by address.</summary>
    [DataName("table")] public Dictionary<string, int> table = [];
}
