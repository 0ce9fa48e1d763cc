using Engine;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>The waits of payments. They follow real time since the start: the local date jumps with summer time.</summary>
public interface IKinlayTimer
{
    TimeSpan Now { get; }

    MarloTask Wait(TimeSpan until);
    MarloTask Delay(int seconds);
}

public sealed class KinlayTimer : IKinlayTimer
{
    public TimeSpan Now => TimeSpan.FromSeconds(Loop.Current.Clock.Real);

    public MarloTask Wait(TimeSpan until) => MarloTasksUtilities.WaitWhile(() => until > Now);
    public MarloTask Delay(int seconds) => MarloTasksUtilities.Delay(TimeSpan.FromSeconds(seconds));
}
