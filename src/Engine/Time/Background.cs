using System.Collections.Concurrent;
using Quillfen.Stratum.Logging;

namespace Engine;

/// <summary>Two quiet threads for what needs nothing of the game's state: drawing pictures, making sounds.</summary>
public static class Background
{
    static readonly BlockingCollection<Action> work = [];

    static Background()
    {
        for (int i = 0; i < 2; i++) new Thread(Work) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "Background" }.Start();
    }

    public static void Run(Action action) => work.Add(action);

    /// <summary>Reports a failure of work that may run here or on the game's thread.</summary>
    internal static void Report(Exception error)
    {
        if (SynchronizationContext.Current is Loop loop) loop.Report(error);
        else EngineConsole.LogException(error);
    }

    static void Work()
    {
        foreach (var action in work.GetConsumingEnumerable())
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                Report(error);
            }
        }
    }
}
