/*
 * Holds the match through MatchPause and returns Infinity, as the pause outlasts the run. Two
 * constructors serve the two commands, and differ only in the isLocal that they hand on.
 */
using Engine;
using Halden.Data;
using Halden.Match;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

/// <summary>Holds the match until it is ended.</summary>
public sealed class PauseStep : BaseScenarioStep
{
    [ZInject] readonly MatchPause matchPause = null!;

    readonly bool isLocal;

    /// <summary>For a server that has stopped the match itself.</summary>
    [DataName("Pause")]
    public PauseStep(EmptyData _) => isLocal = true;

    [DataName("ServerPause")]
    public PauseStep(ServerPauseStepData _) => isLocal = false;

    protected override async Task<Result> Run(CancellationToken token)
    {
        matchPause.Hold(this, isLocal);
        return Result.Infinity;
    }

    /// <summary>
    /// The step itself is the key of the hold, so the instance that paused the match has to be the
    /// one that ends.
    /// </summary>
    protected override void OnEnd() => matchPause.Release(this);
}

public sealed class ServerPauseStepData : IData;
