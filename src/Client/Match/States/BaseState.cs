using Engine;
using Halden.App.States;
using Quillfen.Stratum.Events;

namespace Halden.Match.States;

/// <summary>A part of a match, from the opening of its scene to its results. Any of them may follow any other.</summary>
public abstract class BaseState : FlowState
{
    [ZInject] protected readonly EventDispatcher eventDispatcher = null!;
    [ZInject] protected readonly GameController gameController = null!;
    [ZInject] protected readonly GameService gameService = null!;

    public override Type[] Transitions => [];
    protected override string Area => GetType().FullName!;

    /// <summary>Loads nothing: some states only wait for others.</summary>
    protected override Task Load(CancellationToken token) => Task.CompletedTask;
}
