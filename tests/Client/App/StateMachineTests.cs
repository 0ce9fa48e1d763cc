/*
 * Checks the state machine of a headless game: which switches it allows, in what order states are
 * left and entered, and where a failure ends up. Small states derived from Noted write their Enter
 * and Exit calls into one shared log, which the first test compares after a few switches at a
 * time. The second test looks at OopsPresenter instead, whose window tells whether a failure
 * reached the player.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Ui.Oops;

namespace Tests;

public class StateMachineTests
{
    /// <summary>
    /// Static, so entries outlive a test, and the A of the second test writes here too. Clear it
    /// before reading.
    /// </summary>
    static readonly List<string> log = [];

    abstract class Noted(params Type[] next) : State
    {
        public Action? OnExit;
        public override Type[] Transitions => next;

        public override void Enter(State? prevState, object[] args)
        {
            log.Add($"{prevState?.GetType().Name}>{GetType().Name}");
        }

        public override void Exit(State? nextState, object[] args)
        {
            log.Add($"{GetType().Name}/{nextState?.GetType().Name}");
            OnExit?.Invoke();
        }
    }

    /// <summary>
    /// B is named twice, so the machine has to cope with a repeated type in Transitions.
    /// </summary>
    sealed class A() : Noted(typeof(B), typeof(C), typeof(B));
    sealed class B() : Noted(typeof(C));
    sealed class C() : Noted(typeof(A));

    sealed class Flow(Task work) : FlowState
    {
        public override Type[] Transitions => [];
        protected override string Area => "test";
        protected override Task Load(CancellationToken token) => work;
    }

    sealed class Broken : State
    {
        public override Type[] Transitions => [];
        public override void Enter(State? prevState, object[] args) => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void States_are_left_and_entered_as_they_allow()
    {
        log.Clear();
        using var game = new HeadlessGame();
        game.ExpectErrors("not allowed");
        var machine = game.App.Scope.Get<StateMachine>();
        Assert.NotSame(machine, game.App.Scope.Get<StateMachine>());
        A a = new();
        B b = new();
        machine.Add(a).Add(b).SetStrict(true);
        Assert.Throws<ArgumentException>(() => machine.Add(new A()));
        Assert.Throws<ArgumentException>(() => machine.SwitchState<C>());

        machine.SwitchState<B>();
        machine.SwitchState<A>();
        // B allows only C, so the strict machine refuses A and logs nothing more. The gap before >
        // is the missing previous state.
        Assert.Equal([">B"], log);

        // A switch on the way out stands in place of the one that was asked for.
        machine.Add(new C());
        machine.SwitchState<C>();
        machine.SwitchState<A>();
        // Clears itself first, because the inner switch leaves A a second time and would otherwise
        // call this again without end.
        a.OnExit = () => { a.OnExit = null; machine.SwitchState<C>(); };
        log.Clear();
        machine.SwitchState<B>();
        Assert.Equal(["A/B", "A/C", "A>C"], log);
        Assert.IsType<C>(machine.CurrentState);

        log.Clear();
        machine.Dispose();
        machine.SwitchState<A>();
        Assert.Equal(["C/"], log);
        Assert.Null(machine.CurrentState);
    }

    [Fact]
    public void A_failed_switch_opens_the_fatal_window_and_a_flow_that_fails_after_it_was_left_does_not()
    {
        using var game = new HeadlessGame();
        game.ExpectException("broken");
        var machine = game.App.Scope.Get<StateMachine>();
        var late = new TaskCompletionSource();
        machine.Add(new A()).Add(new Broken()).Add(new Flow(late.Task));
        machine.SwitchState<Flow>();
        machine.SwitchState<A>();
        // Flow has already been left for A when its Load fails, so this failure must not open the
        // window.
        late.SetException(new InvalidOperationException("late"));
        game.Run(1);
        Assert.False(game.Get<OopsPresenter>().IsShown);
        Assert.Throws<InvalidOperationException>(() => machine.SwitchState<Broken>());
        game.Run(1);
        Assert.True(game.Get<OopsPresenter>().IsShown);
    }
}
