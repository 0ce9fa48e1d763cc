/*
 * Loads the "settings" dictionary and answers from it how matches and the connection behave.
 * LoadService replaces the whole settings object. Before that the connection properties give
 * defaults, but match settings can't be looked up, because the default dictionary is empty. The
 * length of a PvE match also needs its region from PveService.
 */
using Engine;
using Halden.App;
using Halden.Pve;

namespace Halden.Data.Settings;

/// <summary>How long matches last, how much mana there is, when a connection is lost.</summary>
public sealed class ServerSettingsService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly PveService pveService = null!;

    // Its defaults serve when a connection is lost before the first file has come.
    ServerSettingsData settingsData = new();

    public int SpeedOfEnergy => settingsData.speedOfEnergy;
    public int BadPing => settingsData.badPing;
    public int ReconnectAttempt => settingsData.reconnectAttempt;
    public int ReconnectHoldTimeout => settingsData.reconnectHoldTimeout;

    /// <summary>
    /// The field is assigned only after the await, so a failed or cancelled load keeps the former
    /// settings.
    /// </summary>
    public async Task LoadService(CancellationToken token) =>
        settingsData = (await gameDictionaryFactory.SpawnAsync<ServerSettingsData>("settings", token)).Data;

    /// <summary>
    /// Some modes share an entry: Guild reads the same PvP settings as Default. A mode without an
    /// arm throws, and so does an entry that the data lacks.
    /// </summary>
    public MatchSettingsData GetMatchSettingsData(GameModeEnum gameMode) => settingsData.matchSettings[gameMode switch
    {
        GameModeEnum.Default or GameModeEnum.Guild => MatchModeSettingsEnum.PvP,
        GameModeEnum.DebugRoom or GameModeEnum.Training => MatchModeSettingsEnum.Training,
        GameModeEnum.PvE => MatchModeSettingsEnum.PvE,
        GameModeEnum.Practice => MatchModeSettingsEnum.Practice,
        _ => throw new ArgumentOutOfRangeException(nameof(gameMode), gameMode, "Unknown game mode"),
    }];

    /// <summary>
    /// Gives -1, the field's initial value, when nothing has set a delay.
    /// </summary>
    public float GetMatchStartDelay(GameModeEnum gameMode) => GetMatchSettingsData(gameMode).startDelay;

    /// <param name="regionId">Where a survival match takes place; each region has its own length.</param>
    public float GetMatchDurationTime(GameModeEnum gameMode, string regionId)
    {
        var settings = GetMatchSettingsData(gameMode);
        // Other modes have one length, so regionId is ignored for them.
        if (gameMode != GameModeEnum.PvE) return settings.matchDuration;
        var region = pveService.GetRegion(regionId) ?? throw new InvalidOperationException($"Failed to get match duration time: Region '{regionId}' not found");
        // The region's type is the key: with "short" mapped to 300, a region of type "short" lasts
        // 300 seconds. A missing key throws, so no match gets a length of 0 by accident.
        return settings.matchDurations!.TryGetValue(region.MatchDurationType, out int duration)
            ? duration
            : throw new InvalidOperationException($"Failed to get match duration time: Match duration type '{region.MatchDurationType}' not found");
    }
}
