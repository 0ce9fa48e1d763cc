/*
 * Keeps the running buffs of entities and of the map in two lists and takes each from application
 * to removal. Events from the client and the server lead to ApplyBuff or ApplyBuffMapBuff, which
 * reject invalid buffs, let a new one replace its valid counterpart only if it is better, and keep
 * what is not over at once. Tick later takes out what has run out, undoes it and announces its
 * end. Nothing arrives by event before Initialize has subscribed.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Buffs;

/// <summary>The buffs that work now, in the order in which they were given.</summary>
public sealed class BuffController : IInitializable, ITickable, IDisposable
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    readonly List<IBuff> buffs = [];
    readonly List<MapBuff> mapBuffs = [];

    public void Initialize()
    {
        eventDispatcher.Subscribe<OnGameClear>(OnGameClear);
        eventDispatcher.Subscribe<OnGameEnded>(buffs.Clear);
        eventDispatcher.Subscribe<OnEntityDestroyed>(OnEntityDestroyed);
        eventDispatcher.Subscribe<OnBuff>(OnBuff);
        eventDispatcher.Subscribe<OnBuffAtMap>(OnBuffAtMap);
        eventDispatcher.Subscribe<OnBuffFromServer>(OnBuffFromServer);
    }

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnGameClear>(OnGameClear);
        eventDispatcher.Unsubscribe<OnGameEnded>(buffs.Clear);
        eventDispatcher.Unsubscribe<OnEntityDestroyed>(OnEntityDestroyed);
        eventDispatcher.Unsubscribe<OnBuff>(OnBuff);
        eventDispatcher.Unsubscribe<OnBuffAtMap>(OnBuffAtMap);
        eventDispatcher.Unsubscribe<OnBuffFromServer>(OnBuffFromServer);
    }

    public void Tick()
    {
        for (int i = 0; i < buffs.Count; i++)
        {
            if (buffs[i] is not { IsOver: true } buff) continue;
            // Taken out before RemoveBuff and the event, so that handlers no longer find it here.
            // The next buff moves into this index, and i-- keeps it from being skipped.
            buffs.RemoveAt(i--);
            buff.RemoveBuff();
            eventDispatcher.Trigger(new OnBuffEnd(buff));
        }
        for (int i = 0; i < mapBuffs.Count; i++)
        {
            if (mapBuffs[i] is not { IsOver: true } buff) continue;
            mapBuffs.RemoveAt(i--);
            buff.RemoveBuff();
            eventDispatcher.Trigger(new OnBuffAtMapEnd(buff));
        }
    }

    public void ApplyBuff(IBuff buff)
    {
        if (!buff.IsValid)
        {
            EngineConsole.LogWarning($"Invalid buff {buff}");
            return;
        }
        int known = buffs.FindIndex(buff.IsAlreadyBuff);
        if (known >= 0 && buffs[known] is { IsValid: true } other)
        {
            if (!buff.IsBetter(other)) return;
            // The old buff is undone before the new one is applied. The other way round, removing
            // an old SpeedBuff would set the factor back to 1 and wipe out the new one.
            buffs.RemoveAt(known);
            other.RemoveBuff();
        }
        buff.ApplyBuff();
        // A buff that keeps the default IsOver is applied but not stored, so Tick never removes it
        // or reports its end.
        if (!buff.IsOver) buffs.Add(buff);
    }

    public void ApplyBuffMapBuff(MapBuff buff)
    {
        if (!buff.IsValid)
        {
            EngineConsole.LogWarning($"Invalid buff {buff}");
            return;
        }
        if (mapBuffs.Find(buff.IsAlreadyBuff) is { IsValid: true } other)
        {
            if (!buff.IsBetter(other)) return;
            mapBuffs.Remove(other);
            other.RemoveBuff();
        }
        buff.ApplyBuff();
        if (!buff.IsOver) mapBuffs.Add(buff);
    }

    public bool IsRequirementCompleted(Buffer buffer, IEntity target, IEnumerable<BufferReqsData> requirements) =>
        requirements.All(requirement => requirement.IsCompleted(buffer.Level, target.Level));

    public T? GetBuffForEntity<T>(EntityId id) where T : class, IBuff
    {
        // The earliest match wins, and one that has run out is still found until Tick removes it.
        foreach (var buff in buffs)
            if (buff is T found && found.Parent?.EntityId == id) return found;
        return null;
    }

    public bool IsFreeze(EntityId id) => GetBuffForEntity<FreezeBuff>(id) != null;

    void OnBuff(OnBuff given)
    {
        // A freeze that comes by this event is dropped; OnBuffFromServer is the way in for it.
        if (given.Buff is not FreezeBuff) ApplyBuff(given.Buff);
    }

    void OnBuffAtMap(OnBuffAtMap given) => ApplyBuffMapBuff(given.Buff);
    void OnBuffFromServer(OnBuffFromServer given) => ApplyBuff(given.Buff);
    /// <summary>
    /// These go without RemoveBuff and without OnBuffEnd, unlike those that run out in Tick.
    /// </summary>
    void OnEntityDestroyed(OnEntityDestroyed destroyed) => buffs.RemoveAll(buff => buff.Parent == destroyed.Entity);

    void OnGameClear()
    {
        buffs.Clear();
        mapBuffs.Clear();
    }
}
