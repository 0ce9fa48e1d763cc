using Halden.App;

namespace Halden.Match.States;

/// <summary>A state before the battle. When the server gives the match up, the next one is awaited in the same scene.</summary>
public abstract class LoadingState : BaseState
{
    public override void Enter(State? prevState, object[] args)
    {
        eventDispatcher.Subscribe<OnGameTimeOut>(OnGameTimeOut);
        base.Enter(prevState, args);
    }

    public override void Exit(State? nextState, object[] args)
    {
        base.Exit(nextState, args);
        eventDispatcher.Unsubscribe<OnGameTimeOut>(OnGameTimeOut);
    }

    void OnGameTimeOut()
    {
        gameController.SetGameInvalid(forceReset: true);
        Parent.SwitchState<StartGameState>();
    }
}
