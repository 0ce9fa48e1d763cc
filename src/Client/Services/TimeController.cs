using Engine;
using Halden.Match;
using Quillfen.Stratum.Events;

namespace Halden.Services;

/// <summary>The servers' clock.</summary>
public sealed class TimeController : IDefaultBindGlobal, IInitializable, IDisposable
{
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;

    int latency;
    /// <summary>The servers' time minus the local one, in milliseconds.</summary>
    long currentTimeDelta;

    public void Initialize() => eventDispatcher.Subscribe<OnLatencyUpdate>(OnLatencyUpdate);
    public void Dispose() => eventDispatcher.Unsubscribe<OnLatencyUpdate>(OnLatencyUpdate);

    /// <summary>The servers' time as it was when they sent it; all times here are seconds or milliseconds since 1970.</summary>
    public void SetTime(long timeStamp) => currentTimeDelta = InMilliseconds(timeStamp) + (gameService.IsValidGame ? latency : 0) - GetLocalTime();

    public long GetLocalTime() => clock.Utc.ToUnixTimeMilliseconds();

    /// <summary>The moment, on the clock of real time, at which the servers reach a time.</summary>
    public float GetRealTimeSinceStartup(long time) => (float)(clock.Real + (InMilliseconds(time) - currentTimeDelta - GetLocalTime()) / 1000d);

    void OnLatencyUpdate(OnLatencyUpdate update) => latency = update.Latency;

    static long InMilliseconds(long time) => time is >= -99_999_999 and <= 9_999_999_999 ? time * 1000 : time;
}
