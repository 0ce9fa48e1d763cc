/*
 * Copies a mission's data into read-only properties at construction, so later changes to the
 * data's fields do not reach the model.
 */
namespace Halden.Scenarios;

public sealed class MissionModel(MissionData data)
{
    public string Id { get; } = data.id;
    public bool IsAllowNotFullDeck { get; } = data.isAllowNotFullDeck;
    public string RegionId { get; } = data.regionId;
    public string MapId { get; } = data.mapId;
    public int Number { get; } = data.number;
    public string BotName { get; } = data.botName;
    /// <summary>-1 when the mission names none.</summary>
    public int BotRating { get; } = data.botRating;
}
