using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>The opponent lost the connection, or is back.</summary>
[CommandData("xclient.opponent.zombie")]
public sealed class OnOpponentChangeZombieStateCommand : IData
{
    [DataName("is_zombie")] public bool isZombie;
}
