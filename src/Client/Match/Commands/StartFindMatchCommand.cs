/*
 * Asks the game back end for an opponent and names the deck used.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Game, "xserver.find_enemy")]
public sealed class StartFindMatchCommand : IData
{
    [DataName("used_deck")] public string usedDeck = "";
}
