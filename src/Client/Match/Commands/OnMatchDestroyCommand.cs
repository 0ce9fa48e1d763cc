/*
 * Carries the rating changes that a match brought, by the id of the player.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.match.destroy")]
public sealed class OnMatchDestroyCommand : IData
{
    [DataName("rating_deltas")] public Dictionary<PlayerId, int> ratingDeltas = [];
}
