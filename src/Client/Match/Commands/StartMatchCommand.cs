using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Game, "xserver.start_match")]
public sealed class StartMatchCommand : IData
{
    /// <summary>The number of the match, not its secret.</summary>
    [DataName("key")] public long key;
}
