/*
 * Writes the script's message to the console and succeeds at once, so the log shows how far a
 * script has got.
 */
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

[method: DataName("LogToConsole")]
public sealed class LogToConsoleStep(LogToConsoleStepData data) : BaseScenarioStep
{
    protected override async Task<Result> Run(CancellationToken token)
    {
        EngineConsole.Log("[STEP] " + data.message);
        return Result.Success;
    }
}

public sealed class LogToConsoleStepData : IData
{
    /// <summary>
    /// When empty, the "[STEP] " prefix is still logged.
    /// </summary>
    [DataName("msg")] public string message = "";
}
