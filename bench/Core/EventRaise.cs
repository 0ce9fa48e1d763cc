/*
 * Sets the dispatcher against a plain delegate: both sides make a new event and run the same
 * handlers, so those costs count alike.
 */
using Quillfen.Stratum.Events;

namespace Bench.Core;

/// <summary>An event with ten handlers. Peer: a plain delegate with the same ten.</summary>
sealed class EventRaise : IMeasure
{
    const int handlers = 10;
    int sum;

    public string Name => "event.raise";
    public string Unit => "ns";

    public (double, double?) Take(Watch watch)
    {
        var bus = new EventDispatcher();
        Action<OnCounted>? plain = null;
        for (int i = 0; i < handlers; i++)
        {
            // The handlers capture this copy; with i itself they would all add its final value,
            // 10.
            int number = i;
            void Handle(OnCounted e) => sum += e.Number + number;
            bus.Subscribe<OnCounted>(Handle);
            plain += Handle;
        }
        return watch.Compare(() => bus.Trigger(new OnCounted { Number = 1 }), () => plain!(new OnCounted { Number = 1 }));
    }

    sealed class OnCounted { public int Number; }
}
