using System.Diagnostics;

namespace Bench;

/// <summary>Measures calls: many rounds, of which the best counts, since other programs only ever slow a round down.</summary>
/// <param name="roundTime">How long a round lasts, in seconds.</param>
/// <param name="patience">For how many seconds a call must not become faster before it is measured.</param>
sealed class Watch(double roundTime, double patience)
{
    const int rounds = 12;

    /// <summary>Nanoseconds that each of the two takes for one call. Their rounds alternate, so that both meet the same machine.</summary>
    public (double, double) Compare(Action ours, Action theirs)
    {
        int ourCalls = CallsInRound(ours), theirCalls = CallsInRound(theirs);
        double ourBest = double.MaxValue, theirBest = double.MaxValue;
        for (int i = 0; i < rounds; i++)
        {
            ourBest = Math.Min(ourBest, Time(ours, ourCalls));
            theirBest = Math.Min(theirBest, Time(theirs, theirCalls));
        }
        return (ourBest, theirBest);
    }

    /// <summary>Nanoseconds for one call.</summary>
    public double Time(Action call)
    {
        int calls = CallsInRound(call);
        return Enumerable.Range(0, rounds).Min(_ => Time(call, calls));
    }

    /// <summary>Bytes that a usual call allocates: as many as the middle one of all.</summary>
    public static double Bytes(Action call, int calls)
    {
        Time(call, calls);
        long[] bytes = new long[calls];
        for (int i = 0; i < calls; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            call();
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(bytes);
        return bytes[calls / 2];
    }

    /// <summary>Doubles the number until a round is long enough.</summary>
    int CallsInRound(Action call)
    {
        WarmUp(call);
        int calls = 1;
        while (Time(call, calls) * calls < roundTime * 1e9) calls *= 2;
        return calls;
    }

    /// <summary>The compiler improves busy methods in steps, on a thread of its own: waits until the call has not become faster for a while.</summary>
    void WarmUp(Action call)
    {
        double best = double.MaxValue;
        long improved = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(improved).TotalSeconds < patience)
        {
            double time = Time(call, (int)Math.Clamp(2e6 / best, 1, 1000));
            if (time < best * .9)
            {
                best = time;
                improved = Stopwatch.GetTimestamp();
            }
            Thread.Sleep(5);
        }
    }

    static double Time(Action call, int calls)
    {
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < calls; i++) call();
        return Stopwatch.GetElapsedTime(start).TotalNanoseconds / calls;
    }
}
