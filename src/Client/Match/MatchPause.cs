using Engine;
using Halden.App;
using Quillfen.Stratum.Events;

namespace Halden.Match;

/// <summary>Stops game time and the match's clock while anybody holds it: the pause window, the steps of a script.</summary>
public sealed class MatchPause : IInitializable, IDisposable
{
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;

    /// <summary>Whether each one's pause is local.</summary>
    readonly Dictionary<object, bool> holders = [];
    OnGameTimerPause? announced;

    public void Initialize() => eventDispatcher.Subscribe<OnRestart>(Abandon);

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnRestart>(Abandon);
        Abandon();
    }

    /// <param name="isLocal">The server need not stop for this holder.</param>
    public void Hold(object holder, bool isLocal)
    {
        holders[holder] = isLocal;
        clock.Hold(this);
        Announce();
    }

    public void Release(object holder)
    {
        if (!holders.Remove(holder)) return;
        if (holders.Count == 0) clock.Release(this);
        Announce();
    }

    /// <summary>For a match that is being left: game time runs again, but the match's clock stays stopped.</summary>
    public void Abandon()
    {
        holders.Clear();
        clock.Release(this);
    }

    void Announce()
    {
        var wanted = holders.Count == 0 ? null : new OnGameTimerPause(Pause: true, IsLocal: !holders.ContainsValue(false));
        if (wanted == announced || !gameService.IsValidGame) return;
        if (announced != null) eventDispatcher.Trigger(announced with { Pause = false });
        announced = wanted;
        if (wanted != null) eventDispatcher.Trigger(wanted);
    }
}
