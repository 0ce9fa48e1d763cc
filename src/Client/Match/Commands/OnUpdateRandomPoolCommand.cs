using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>The random numbers that client and server share, each multiplied by 100.</summary>
[CommandData("xclient.rnd_pool")]
public sealed class OnUpdateRandomPoolCommand : IData
{
    [DataName("pool")] public int[] pool = [];
}
