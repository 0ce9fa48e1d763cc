/*
 * Keeps a whole number of mana for each player of a match. OnGameInit fills the table from the
 * match settings, and SetManaAmount then changes it and triggers OnManaChanged. Growth within a
 * point is not stored here: GetManaAmountFloat adds the progress of the player's nexus module.
 * With checkMana on, Tick asks the server for its count, and OnDebugMana logs a difference without
 * correcting it.
 */
using Engine;
using Halden.App;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Settings;
using Halden.Match.Commands;
using Halden.Net;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match;

/// <summary>What the players can spend. Only the server changes it; between two of its messages the bar fills by itself.</summary>
public sealed class ManaController : IInitializable, ITickable, IDisposable
{
    const double checkInterval = .1;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;
    [ZInject] readonly GameSettings settings = null!;

    readonly CancellationTokenSource cts = new();
    /// <summary>
    /// Replaced as a whole at each OnGameInit. It is empty before the first, so lookups log an
    /// error until then.
    /// </summary>
    Dictionary<PlayerId, int> players = [];
    int maxMana;
    double lastCheck;

    public void Initialize()
    {
        eventDispatcher.Subscribe<OnGameInit>(OnGameInit);
        commandServer.RegisterHandler<OnDebugPvPGetManaCommand>(OnDebugMana);
    }

    public void Dispose()
    {
        cts.Cancel();
        eventDispatcher.Unsubscribe<OnGameInit>(OnGameInit);
        commandServer.UnregisterHandler<OnDebugPvPGetManaCommand>(OnDebugMana);
    }

    /// <summary>For development: compares with the server's count.</summary>
    public void Tick()
    {
        if (!settings.checkMana || clock.Scaled - lastCheck <= checkInterval) return;
        lastCheck = clock.Scaled;
        commandServer.SendCommandAndForget<PvPGetManaCommand>(cts.Token);
    }

    public int GetMaxMana() => maxMana;

    public int GetManaAmount(PlayerId player)
    {
        // An unknown player is logged and counts as 0, which TryGetValue leaves in amount.
        if (!players.TryGetValue(player, out int amount)) EngineConsole.LogError($"Player {player} not found");
        return amount;
    }

    /// <summary>With the part of the next point that has grown already; 0 without a nexus.</summary>
    public float GetManaAmountFloat(PlayerId player) =>
        GetNexusManaModule(player) is { } source ? GetManaAmount(player) + source.GetProgress() : 0;

    public ManaModule? GetNexusManaModule(PlayerId player) => entityService.GetNexus(player)?.GetModuleComponent<ManaModule>();

    public void SetManaAmount(PlayerId player, int amount)
    {
        if (!players.TryGetValue(player, out int old))
        {
            EngineConsole.LogError($"Player {player} not found");
            return;
        }
        // With a maximum of 10, a player at 8 who is set to 12 ends at 10, and the log says delta
        // 2. Setting 12 again changes nothing, so no event follows.
        amount = Math.Clamp(amount, 0, maxMana);
        if (amount == old) return;
        players[player] = amount;
        EngineConsole.Log($"Changed mana from {old} to {amount} (delta {amount - old}) for {player}");
        eventDispatcher.Trigger(new OnManaChanged(player));
    }

    void OnGameInit(OnGameInit ev)
    {
        var match = serverSettingsService.GetMatchSettingsData(gameService.GameMode);
        maxMana = match.maxMana;
        players = ev.PlayerIds.ToDictionary(id => id, _ => match.startMana);
    }

    void OnDebugMana(OnDebugPvPGetManaCommand command)
    {
        int here = GetManaAmount(gameService.PlayerId);
        // Server minus client: 7 there and 5 here give 2. A negative number means that the client
        // is ahead.
        if (here != command.mana) EngineConsole.Log($"TEST MANA: Mana count diff: {command.mana - here}; server {command.mana}; client {here}");
    }
}
