using Halden.Combat.Maps;
using Halden.Match.Commands;
using Halden.Net;
using Halden.Pve;
using Quillfen.Stratum.Data;

namespace Halden.Match.Training;

/// <summary>Asks for a match on a board that the player has prepared.</summary>
[CommandData(BackEnum.Game, "xserver.training_start")]
public sealed class StartTrainingCommand : IData
{
    [DataName("map")] public MapData map = new();
}

/// <summary>Where the training's match is fought.</summary>
[CommandData("xclient.training.start")]
public sealed class OnTrainingStartCommand : IData
{
    [DataName("data/backend")] public OnMatchCreatedCommand.Backend backend = new();
    [DataName("data/match")] public OnPvEStartCommand.MatchData match = new();
}
