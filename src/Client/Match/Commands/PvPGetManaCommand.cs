/*
 * Asks the lobby back end for a mana count, without parameters.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Lobby, "xserver.get_mana_count")]
public sealed class PvPGetManaCommand : IData;
