using System.Reflection;
using Engine;
using Halden.App;
using Halden.Match;
using Halden.Scenarios.Steps;
using Halden.Ui.Oops;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Scenarios.Missions;

/// <summary>Runs the steps of a mission as long as its match lasts. Each match binds its own.</summary>
public sealed class MissionController : ScenarioController, IDefaultBindGlobal, IInitializable, IDisposable
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    readonly CancellationTokenSource cts = new();
    Dictionary<string, (Type Type, ConstructorInfo Constructor)> steps = [];

    /// <summary>Cancelled when the match ends, the game begins anew or the fatal window opens.</summary>
    public CancellationToken Life => cts.Token;

    public void Initialize()
    {
        steps = GetStepsType();
        eventDispatcher.Subscribe<OnGameEnd>(Stop);
        eventDispatcher.Subscribe<OnRestart>(Stop);
        eventDispatcher.Subscribe<OnOopsShown>(Stop);
    }

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnGameEnd>(Stop);
        eventDispatcher.Unsubscribe<OnRestart>(Stop);
        eventDispatcher.Unsubscribe<OnOopsShown>(Stop);
        Stop();
    }

    /// <inheritdoc cref="ScenarioController.RunStep"/>
    public async Task<IScenarioStep?> Run(string cmd, JToken data, CancellationToken token)
    {
        if (!steps.TryGetValue(cmd, out var kind))
        {
            EngineConsole.LogError($"Failed to run mission step '{cmd}': Unknown type");
            return null;
        }
        var linked = CancellationTokenSource.CreateLinkedTokenSource(token, Life);
        return await RunStep(kind.Type, kind.Constructor, data, linked.Token);
    }

    /// <summary>What comes later is cancelled at once.</summary>
    void Stop() => cts.Cancel();
}
