using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Match;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Pve.Waves;

/// <summary>The server sends the waves. This knows their schedule, announces each and counts its units.</summary>
public sealed class WaveController : IInitializable, ITickable, IDisposable
{
    const int timeBeforeShowWarning = 3;

    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly WaveSettingsService waveSettingsService = null!;

    /// <summary>Each wave has a list of its own, to which others may hold on.</summary>
    List<IPawn> entitiesWave = [];
    WaveSettingData? currentWave;
    int timeForFinalWave, maxMobsCountInCurrentWave;
    /// <summary>Units of the announced wave that have not come yet.</summary>
    int entitiesWaveCount;
    /// <summary>Up to this second of the match clock all waves are dealt with; none before the clock runs.</summary>
    int? announcedUntil;
    bool isFinalWave;

    /// <summary>The share of the announced wave that lives or is still to come.</summary>
    public float WaveProgress =>
        maxMobsCountInCurrentWave == 0 ? 0 : (float)(entitiesWaveCount + entitiesWave.Count) / maxMobsCountInCurrentWave;

    bool IsPvE => gameService.GameMode == GameModeEnum.PvE;

    public void Initialize()
    {
        eventDispatcher.Subscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Subscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Subscribe<OnEntityCreated>(OnEntityCreated);
        eventDispatcher.Subscribe<OnEntityDestroyed>(OnEntityDestroyed);
    }

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnGameInit>(OnGameInit);
        eventDispatcher.Unsubscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Unsubscribe<OnEntityCreated>(OnEntityCreated);
        eventDispatcher.Unsubscribe<OnEntityDestroyed>(OnEntityDestroyed);
    }

    /// <summary>Looks at every second since the last frame, however long that took.</summary>
    public void Tick()
    {
        if (currentWave == null || announcedUntil is not { } until || !gameService.IsValidGame) return;
        int due = (int)gameController.GetGameTime(noStartDelay: false) + timeBeforeShowWarning;
        announcedUntil = Math.Max(until, due);
        for (int time = until + 1; time <= due; time++) Announce(currentWave, time);
    }

    /// <summary>Whether the entity is a unit that has come out of a gate.</summary>
    public bool IsWavePawn(IEntity entity) =>
        entity is IPawn && entityService.GetEntity(entity.ParentId)?.SourceId == Constants.gateTowerId;

    void Announce(WaveSettingData waves, int time)
    {
        if (!waves.parts.Exists(part => part.time == time)) return;
        SetCurrent(waves, time);
        entitiesWaveCount = maxMobsCountInCurrentWave;
        entitiesWave = [];
        EngineConsole.Log($"Show wave at time: {time} mobsCount: {maxMobsCountInCurrentWave}");
        eventDispatcher.Trigger(new OnWaveStarted(isFinalWave));
    }

    void SetCurrent(WaveSettingData waves, int time)
    {
        maxMobsCountInCurrentWave = waves.parts.Where(part => part.time == time).Sum(part => part.pawns.Values.Sum());
        isFinalWave = time == timeForFinalWave;
    }

    void OnGameInit()
    {
        if (!IsPvE) return;
        string mapId = gameService.CurrentGame!.MapId;
        EngineConsole.Log("WaveController init for map " + mapId);
        currentWave = waveSettingsService.GetMapWave(mapId);
        timeForFinalWave = currentWave.parts.Select(part => part.time).DefaultIfEmpty().Max();
    }

    /// <summary>The clock of a resumed match begins one start delay before the moment at which it was saved.</summary>
    void OnGameStarted()
    {
        var game = gameService.CurrentGame!;
        float begin = gameController.GetGameTime(noStartDelay: false);
        int until = (int)(game.IsSavedMatch ? begin + game.StartMatchDelay : begin);
        announcedUntil = until;
        if (currentWave == null || entitiesWave.Count == 0) return;
        // Nobody can tell which of the units on the field came with which wave, so all count with the last one.
        SetCurrent(currentWave, currentWave.parts.Select(part => part.time).Where(time => time <= until).DefaultIfEmpty().Max());
        maxMobsCountInCurrentWave = Math.Max(maxMobsCountInCurrentWave, entitiesWave.Count);
        eventDispatcher.Trigger(new OnWaveCreated(entitiesWave));
    }

    void OnEntityCreated(OnEntityCreated ev)
    {
        if (!IsPvE || !IsWavePawn(ev.Entity)) return;
        entitiesWave.Add((IPawn)ev.Entity);
        if (entitiesWaveCount == 0) return; // The match was saved while the wave came.
        entitiesWaveCount--;
        if (entitiesWaveCount == 0) eventDispatcher.Trigger(new OnWaveCreated(entitiesWave));
    }

    void OnEntityDestroyed(OnEntityDestroyed ev)
    {
        if (!IsPvE || !IsWavePawn(ev.Entity)) return;
        entitiesWave.Remove((IPawn)ev.Entity);
        if (entitiesWaveCount + entitiesWave.Count == 0) eventDispatcher.Trigger(new OnWaveCompleted(isFinalWave));
    }
}
