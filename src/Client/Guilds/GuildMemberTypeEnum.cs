/*
 * Ranks guild members; the data's "Owner" is called Admin here.
 */
using Quillfen.Stratum.Data;

namespace Halden.Guilds;

public enum GuildMemberTypeEnum
{
    None,
    [DataName("Member")] Member,
    [DataName("Owner")] Admin,
}
