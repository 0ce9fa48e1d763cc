using Quillfen.Stratum.Logging;

namespace Quillfen.Stratum.Events;

/// <summary>
/// Tells everybody who subscribed to a type of event that it has happened, inside the raising call and in the order of
/// subscription. Adding or removing a handler during a raise takes effect with the next one.
/// </summary>
public class EventDispatcher
{
    // The arrays never change, so each raise runs over the one that it found.
    readonly Dictionary<Type, EventHandler[]> events = [];

    public void Subscribe<T>(Action<T> handler) where T : class => Subscribe(typeof(T), new ActionHandler<T>(handler));
    public void Subscribe<T>(Action handler) where T : class => Subscribe(typeof(T), new ActionHandler(handler));

    public void Unsubscribe<T>(Action<T> handler) where T : class => Remove(typeof(T), subscription => subscription.Handler.Equals(handler));
    public void Unsubscribe<T>(Action handler) where T : class => Remove(typeof(T), subscription => subscription.Handler.Equals(handler));

    public void Trigger<T>() where T : class, new() => Trigger(typeof(T), new T());
    public void Trigger<T>(T arg) where T : class => Trigger(typeof(T), arg);

    /// <summary>Calls the handlers of the given type, whatever the class of the event.</summary>
    public void Trigger(Type type, object? arg)
    {
        if (!events.TryGetValue(type, out var handlers)) return;
        int next = 0;
        while (next < handlers.Length)
        {
            try
            {
                while (next < handlers.Length) handlers[next++].Invoke(arg);
            }
            catch (Exception error)
            {
                EngineConsole.LogException(error);
            }
        }
    }

    /// <summary>Waits for the next event of a type; the waiting code goes on inside the raise.</summary>
    public Task WaitTrigger<T>(CancellationToken token) where T : class => WaitTrigger<T>(static _ => true, token);

    public async Task WaitTrigger<T>(Func<T, bool> predicate, CancellationToken token) where T : class
    {
        var source = new TaskCompletionSource();
        var wait = new ActionHandler<T>(arg =>
        {
            if (predicate(arg)) source.TrySetResult();
        });
        Add(typeof(T), wait);
        try
        {
            await source.Task.WaitAsync(token);
        }
        finally
        {
            Remove(typeof(T), subscription => subscription == wait);
        }
    }

    void Subscribe(Type type, EventHandler subscription)
    {
        if (events.TryGetValue(type, out var handlers) && handlers.Any(other => other.Handler.Equals(subscription.Handler)))
            throw new ArgumentException($"Already subscribe {type}  {subscription.Handler}");
        Add(type, subscription);
    }

    void Add(Type type, EventHandler subscription) => events[type] = [.. events.GetValueOrDefault(type, []), subscription];

    void Remove(Type type, Predicate<EventHandler> match)
    {
        if (!events.TryGetValue(type, out var handlers)) return;
        var left = Array.FindAll(handlers, subscription => !match(subscription));
        if (left.Length > 0) events[type] = left;
        else events.Remove(type);
    }

    abstract class EventHandler(Delegate handler)
    {
        public Delegate Handler => handler;
        public abstract void Invoke(object? arg);
    }

    sealed class ActionHandler(Action handler) : EventHandler(handler)
    {
        public override void Invoke(object? arg) => handler();
    }

    sealed class ActionHandler<T>(Action<T> handler) : EventHandler(handler) where T : class
    {
        public override void Invoke(object? arg) => handler((T)arg!);
    }
}
