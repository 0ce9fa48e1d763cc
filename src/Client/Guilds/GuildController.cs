using Engine;
using Halden.Common;

namespace Halden.Guilds;

/// <summary>Talks to the servers about guilds. There are none yet.</summary>
public sealed class GuildController : IDefaultBindGlobal
{
    /// <summary>None for a player without a guild.</summary>
    public Task<GuildModel?> GetUserGuild(PlayerId userId, CancellationToken token) => Task.FromResult<GuildModel?>(null);
}
