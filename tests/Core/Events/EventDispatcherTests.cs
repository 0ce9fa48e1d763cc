/*
 * Shows the contract of the EventDispatcher: who hears a raise, in which order, and what happens
 * when handlers fail, subscribe or wait. Handlers write to a shared log in the order in which they
 * run, and the tests compare that log. A raise runs its handlers, and the methods waiting for it,
 * before Trigger returns.
 */
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Tests;

public class EventDispatcherTests
{
    readonly EventDispatcher bus = new();
    readonly List<string> log = [];

    class OnBase { public int Number; }
    sealed class OnDerived : OnBase;

    /// <summary>
    /// Changes made during a raise count from the next one: "third" is still heard though it was
    /// just removed, and "new" is not heard yet.
    /// </summary>
    [Fact]
    public void A_raise_reaches_those_who_listened_when_it_began()
    {
        void Third() => log.Add("third");
        bus.Subscribe<OnBase>(() =>
        {
            log.Add("first");
            bus.Unsubscribe<OnBase>(Third);
            bus.Subscribe<OnBase>(_ => log.Add("new"));
        });
        bus.Subscribe<OnBase>(e => log.Add($"second {e.Number}"));
        bus.Subscribe<OnBase>(Third);
        bus.Trigger(new OnBase { Number = 2 });
        Assert.Equal(["first", "second 2", "third"], log);
        log.Clear();
        // Without an argument the handlers still get an event, with its Number at 0.
        bus.Trigger<OnBase>();
        Assert.Equal(["first", "second 0", "new"], log);
    }

    [Fact]
    public void A_failing_handler_is_logged_and_stops_nobody()
    {
        void Hear(string text, string trace, ConsoleLineKind kind) => log.Add($"{kind} {text}");
        bus.Subscribe<OnBase>(() => log.Add("first"));
        bus.Subscribe<OnBase>(() => throw new FormatException("broken"));
        bus.Subscribe<OnBase>(_ => log.Add("third"));
        EngineConsole.Received += Hear;
        bus.Trigger<OnBase>();
        // The string is not an OnBase. Handlers without a parameter run as usual, and the one that
        // takes the event ends in a logged InvalidCastException, which is the sixth line.
        bus.Trigger(typeof(OnBase), "no event");
        EngineConsole.Received -= Hear;
        Assert.Equal(["first", "Exception System.FormatException: broken", "third", "first", "Exception System.FormatException: broken"], log[..5]);
        Assert.StartsWith("Exception System.InvalidCastException", log[5]);
    }

    /// <summary>
    /// The type given to Trigger decides who hears it, not the type of the object. The first raise
    /// is inferred as OnDerived and reaches nobody; the second names OnBase and reaches both.
    /// </summary>
    [Fact]
    public void A_callback_listens_once_and_to_its_type_alone()
    {
        void Plain() => log.Add("plain");
        void Typed(OnBase e) => log.Add("typed");
        bus.Subscribe<OnBase>(Plain);
        bus.Subscribe<OnBase>(Typed);
        Assert.StartsWith("Already subscribe ", Assert.Throws<ArgumentException>(() => bus.Subscribe<OnBase>(Plain)).Message);
        bus.Trigger(new OnDerived());
        Assert.Empty(log);
        bus.Trigger<OnBase>(new OnDerived());
        Assert.Equal(["plain", "typed"], log);
    }

    [Fact]
    public void A_raise_allocates_nothing()
    {
        int heard = 0;
        var e = new OnBase();
        bus.Subscribe<OnBase>(() => heard++);
        bus.Subscribe<OnBase>(_ => heard++);
        // One raise ahead of the measurement, so that allocations made only the first time are not
        // counted.
        bus.Trigger(e);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) bus.Trigger(e);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Waits_go_on_inside_the_raise()
    {
        using var game = new HeadlessGame();
        using var cancelling = new CancellationTokenSource();
        async Task Wait(string name, Func<OnBase, bool> predicate)
        {
            await bus.WaitTrigger(predicate, cancelling.Token);
            log.Add(name);
        }

        // Both waits run up to their await here and so are registered before the subscriber. That
        // is why "any" and "large" come ahead of it in the log.
        var task = Task.WhenAll(Wait("any", _ => true), Wait("large", e => e.Number > 5));
        bus.Subscribe<OnBase>(() => log.Add("subscriber"));
        // The number 1 fails the predicate of "large", which keeps waiting until the raise with 9.
        bus.Trigger(new OnBase { Number = 1 });
        bus.Trigger(new OnBase { Number = 9 });
        Assert.Equal(["any", "subscriber", "large", "subscriber"], log);
        Assert.True(task.IsCompletedSuccessfully);

        var cancelled = bus.WaitTrigger<OnBase>(cancelling.Token);
        cancelling.Cancel();
        Assert.True(cancelled.IsCanceled);
        // A token that is already cancelled gives a cancelled task at once.
        Assert.True(bus.WaitTrigger<OnBase>(cancelling.Token).IsCanceled);
    }
}
