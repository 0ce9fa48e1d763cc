/*
 * Asks the game back end to resume the match with this key.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Game, "xserver.resume_match")]
public sealed class ResumePvPMatchCommand : IData
{
    [DataName("match_key")] public string matchKey = "";
}
