using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>The draws that come out the same on client and server, each times 100.</summary>
[CommandData("xclient.rnd_pool")]
public sealed class OnUpdateRandomPoolCommand : IData
{
    [DataName("pool")] public int[] pool = [];
}
