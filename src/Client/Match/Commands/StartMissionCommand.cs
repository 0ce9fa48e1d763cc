/*
 * Asks the game back end for a mission with a given deck, and defines the client's message of its
 * start, which carries the same data as a created match.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Game, "xserver.start_mission")]
public sealed class StartMissionCommand : IData
{
    [DataName("mission_id")] public string missionId = "";
    [DataName("used_deck")] public string usedDeck = "";
}

[CommandData("xclient.mission.start")]
public sealed class OnStartMissionCommand : IData
{
    [DataName("data")] public OnMatchCreatedCommand.MatchData data = new();
}
