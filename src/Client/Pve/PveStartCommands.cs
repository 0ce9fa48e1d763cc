using Halden.Match.Commands;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Pve;

/// <summary>Asks for a new survival match.</summary>
[CommandData(BackEnum.Game, "xserver.pve_start")]
public sealed class StartPvECommand : IData
{
    [DataName("used_deck")] public string usedDeck = "";
    [DataName("region")] public string region = "";
    /// <summary>Always 0: only a region's first map is played.</summary>
    [DataName("map_index")] public int mapIndex;
}

/// <summary>Asks to go on with the saved survival match.</summary>
[CommandData(BackEnum.Game, "xserver.pve_resume")]
public sealed class ResumePvECommand : IData;

/// <summary>Makes the lessons of a survival mission run again.</summary>
[CommandData(BackEnum.Game, "xserver.reset_tutorial_flags")]
public sealed class ResetPveTutorialFlagsCommand : IData;

/// <summary>Where the new or resumed survival match is fought.</summary>
[CommandData("xclient.pve.start")]
public sealed class OnPvEStartCommand : IData
{
    [DataName("data/backend")] public OnMatchCreatedCommand.Backend backend = new();
    [DataName("data/match")] public MatchData match = new();

    public sealed class MatchData : IData
    {
        [DataName("deck")] public string[] deck = [];
        [DataName("map_id")] public string mapId = "";
        [DataName("match_key")] public string matchKey = "";
    }
}
