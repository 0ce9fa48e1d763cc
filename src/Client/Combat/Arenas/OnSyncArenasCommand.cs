/*
 * Carries the ids of all allowed arenas from the server to ArenaService.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Arenas;

[CommandData("xclient.sync.maps")]
public sealed class OnSyncArenasCommand : IData
{
    [DataName("data/allowed_maps")] public string[] allowedArenas = [];
}
