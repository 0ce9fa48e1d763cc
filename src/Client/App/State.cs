namespace Halden.App;

/// <summary>One state of a <see cref="StateMachine"/>: made once, entered and left many times.</summary>
public abstract class State
{
    readonly Dictionary<Type, State> transitions = [];

    public StateMachine Parent { get; internal set; } = null!;

    /// <summary>The classes of the states that may follow this one.</summary>
    public abstract Type[]? Transitions { get; }

    public virtual void Enter(State? prevState, object[] args) { }
    public virtual void Service() { }
    public virtual void Exit(State? nextState, object[] args) { }

    public State AddTransition(State state)
    {
        if (!transitions.TryAdd(state.GetType(), state)) throw new ArgumentException($"{GetType().Name} has already transition to {state.GetType().Name}");
        return this;
    }

    public bool HasTransition(Type state) => transitions.ContainsKey(state);
    public bool HasTransition(State state) => transitions.ContainsValue(state);

    public override string ToString() => GetType().FullName!;
}
