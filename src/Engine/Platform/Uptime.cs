using System.Runtime.InteropServices;

namespace Engine;

/// <summary>How long the machine has been on. Unlike a stopwatch it counts the machine's sleep, and unlike the date nobody sets it.</summary>
public static class Uptime
{
    const int linuxBootTime = 7, macMonotonic = 6;

    public static TimeSpan Read()
    {
        if (OperatingSystem.IsWindows()) return TimeSpan.FromMilliseconds(Environment.TickCount64);
        if (GetTime(OperatingSystem.IsMacOS() ? macMonotonic : linuxBootTime, out var time) != 0)
            throw new PlatformNotSupportedException("The system has no clock that counts its sleep");
        return TimeSpan.FromSeconds(time.Seconds + time.Nanoseconds / 1e9);
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int GetTime(int clock, out Time time);

    readonly record struct Time(nint Seconds, nint Nanoseconds);
}
