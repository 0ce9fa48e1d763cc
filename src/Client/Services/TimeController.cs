using Engine;

namespace Halden.Services;

/// <summary>The servers' clock.</summary>
public sealed class TimeController : IDefaultBindGlobal
{
    const long lastSecond = 9_999_999_999;

    [ZInject] readonly Clock clock = null!;

    /// <summary>The servers' time minus the local one, in milliseconds.</summary>
    long currentTimeDelta;

    /// <summary>Seconds or milliseconds since 1970.</summary>
    public void SetTime(long timeStamp)
    {
        if (timeStamp is > -99_999_999 and <= lastSecond) timeStamp *= 1000;
        currentTimeDelta = timeStamp - GetLocalTime();
    }

    public long GetLocalTime() => clock.Utc.ToUnixTimeMilliseconds();

    /// <summary>The moment, on the clock of real time, at which the servers reach a time.</summary>
    public float GetRealTimeSinceStartup(long time) => (float)(clock.Real + (time - currentTimeDelta - GetLocalTime()) / 1000d);
}
