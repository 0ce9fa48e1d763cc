using Engine;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Menu;

/// <summary>Switches the interface off until the step is cancelled, as a rule by its skip requirements.</summary>
[method: DataName("lock_ui")]
public sealed class LockUIStep() : BaseScenarioStep
{
    [ZInject] readonly Pointers pointers = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        pointers.IsEnabled = false;
        token.Register(() => pointers.IsEnabled = true);
        await Wait.Until(() => false, token);
        return Result.Success;
    }
}
