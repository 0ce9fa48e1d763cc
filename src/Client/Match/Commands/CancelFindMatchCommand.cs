/*
 * Asks the game back end to stop looking for an opponent.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Game, "xserver.cancel_find_enemy")]
public sealed class CancelFindMatchCommand : IData;
