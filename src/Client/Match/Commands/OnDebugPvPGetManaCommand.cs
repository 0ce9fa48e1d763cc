/*
 * Carries a mana count as one whole number, without naming a player.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.debug_mana_count")]
public sealed class OnDebugPvPGetManaCommand : IData
{
    [DataName("mana")] public int mana;
}
