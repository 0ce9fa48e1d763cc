using Engine;
using Halden.Ui.Oops;
using Quillfen.Stratum.Logging;

namespace Halden.App;

/// <summary>
/// Exactly one of its states is current. A strict machine switches only to what the current state lists in <see cref="State.Transitions"/>.
/// States may switch on from within their own Exit and Enter.
/// </summary>
public class StateMachine : IDisposable
{
    [ZInject] readonly Scope container = null!;
    [ZInject] readonly OopsPresenter oopsPresenter = null!;
    readonly Dictionary<Type, State> states = [];
    bool strict, dispose;
    int switchStateCount;

    public State? CurrentState { get; private set; }

    public StateMachine Add(State state)
    {
        if (!states.TryAdd(state.GetType(), state)) throw new ArgumentException($"Already state {state.GetType().Name}");
        container.Fill(state);
        state.Parent = this;
        return this;
    }

    public StateMachine AddTransition(State from, State to)
    {
        if (!states.ContainsValue(from)) Add(from);
        if (!states.ContainsValue(to)) Add(to);
        from.AddTransition(to);
        return this;
    }

    public StateMachine AddTransition(Type from, Type to) => AddTransition(Registered(from), Registered(to));

    public StateMachine AddTransition<TFrom, TTo>() where TFrom : State where TTo : State =>
        AddTransition(Registered<TFrom>(), Registered<TTo>());

    public StateMachine SetStrict(bool strict)
    {
        this.strict = strict;
        return this;
    }

    public void Service() => CurrentState?.Service();

    public void SwitchState<T>(params object[] args) where T : State => SwitchState(typeof(T), args);

    public void SwitchState(Type type, params object[] args) =>
        SwitchState(states.GetValueOrDefault(type) ?? throw new ArgumentException($"State {type.Name} not found"), args);

    public void SwitchState(State state, params object[] args)
    {
        if (dispose) return;
        if (!states.ContainsValue(state)) throw new ArgumentException($"State {state.GetType().Name} not found");
        if (!IsAllowed(state))
        {
            EngineConsole.LogError($"Transition from {CurrentState} to {state} not allowed");
            return;
        }
        var previous = CurrentState;
        int count = ++switchStateCount;
        try
        {
            previous?.Exit(state, args);
            // The old state has chosen another next state in its exit; that one has been entered already.
            if (switchStateCount != count) return;
            CurrentState = state;
            state.Enter(previous, args);
        }
        catch (Exception error)
        {
            // The current state may be one that was never entered, and whoever asked for the switch may only log the error.
            oopsPresenter.ShowFailure(error, $"{state}").Forget();
            throw;
        }
    }

    /// <summary>Adds those of the state's transitions whose states are registered.</summary>
    public void UpdateTransitions(State state)
    {
        if (state.Transitions is not { } targets)
        {
            EngineConsole.LogWarning($"State '{state}' doesn't have transitions");
            return;
        }
        foreach (var type in targets)
            if (!state.HasTransition(type) && states.TryGetValue(type, out var target)) state.AddTransition(target);
    }

    /// <summary>Leaves the current state; from then on every switch is ignored.</summary>
    public virtual void Dispose()
    {
        dispose = true;
        if (CurrentState != null) EngineConsole.Log($"Dispose state: {CurrentState}");
        CurrentState?.Exit(null, []);
        CurrentState = null;
        GC.SuppressFinalize(this);
    }

    bool IsAllowed(State state)
    {
        if (!strict || CurrentState == null || CurrentState.HasTransition(state)) return true;
        UpdateTransitions(CurrentState);
        return CurrentState.HasTransition(state);
    }

    State Registered(Type type) => states.GetValueOrDefault(type) ?? throw new ArgumentException($"State {type.FullName} not found");

    State Registered<T>() =>
        states.GetValueOrDefault(typeof(T)) ?? throw new ArgumentException($"State of type {typeof(T).FullName} not found");
}
