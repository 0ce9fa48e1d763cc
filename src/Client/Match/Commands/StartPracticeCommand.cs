/*
 * Asks the game back end for a practice match with the named deck.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Game, "xserver.start_practice")]
public sealed class StartPracticeCommand : IData
{
    [DataName("used_deck")] public string usedDeck = "";
}
