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

    readonly List<BuffDef> buffs = [];

    public void Initialize()
    {
        eventDispatcher.Subscribe<OnGameClear>(buffs.Clear);
        eventDispatcher.Subscribe<OnGameEnded>(OnGameEnded);
        eventDispatcher.Subscribe<OnEntityDestroyed>(OnEntityDestroyed);
        eventDispatcher.Subscribe<OnBuff>(OnBuff);
        eventDispatcher.Subscribe<OnBuffFromServer>(OnBuffFromServer);
    }

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnGameClear>(buffs.Clear);
        eventDispatcher.Unsubscribe<OnGameEnded>(OnGameEnded);
        eventDispatcher.Unsubscribe<OnEntityDestroyed>(OnEntityDestroyed);
        eventDispatcher.Unsubscribe<OnBuff>(OnBuff);
        eventDispatcher.Unsubscribe<OnBuffFromServer>(OnBuffFromServer);
    }

    public void Tick()
    {
        for (int i = 0; i < buffs.Count; i++)
        {
            if (buffs[i] is not { IsOver: true } buff) continue;
            buffs.RemoveAt(i--);
            buff.RemoveBuff();
            eventDispatcher.Trigger(new OnBuffEnd(buff));
        }
    }

    public void ApplyBuff(BuffDef buff)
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
            buffs.RemoveAt(known);
            other.RemoveBuff();
        }
        buff.ApplyBuff();
        if (!buff.IsOver) buffs.Add(buff);
    }

    public T? GetBuffForEntity<T>(EntityId id) where T : BuffDef
    {
        foreach (var buff in buffs)
            if (buff is T found && found.Parent?.EntityId == id) return found;
        return null;
    }

    public bool IsFreeze(EntityId id) => GetBuffForEntity<FreezeBuff>(id) != null;

    void OnBuff(OnBuff given)
    {
        if (given.Buff is not FreezeBuff) ApplyBuff(given.Buff);
    }

    void OnBuffFromServer(OnBuffFromServer given) => ApplyBuff(given.Buff);
    void OnEntityDestroyed(OnEntityDestroyed destroyed) => buffs.RemoveAll(buff => buff.Parent == destroyed.Entity);

    /// <summary>Those of the map run out by themselves.</summary>
    void OnGameEnded() => buffs.RemoveAll(buff => buff.Parent != null);
}
