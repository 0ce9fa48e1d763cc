using Quillfen.Stratum.Data;

namespace Halden.Progression.TrophyRoad;

/// <summary>Steps of the road that belong to an event.</summary>
public sealed class TrophyRoadEventsData : IData
{
    [DataName("top_league")] public Dictionary<string, PvpRoadStepData> trophyRoadTopLeaguesSteps = [];
}
