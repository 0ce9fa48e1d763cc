/*
 * Runs the lessons one after another once the sync after sign-in is complete, and starts over when
 * the catalogue changes. The events lead to Start, which cancels the previous run and launches
 * RunTutorials; that goes through RunTutorial and PassStep to the inherited RunStep. Finished
 * lessons are kept as flags, so a new run passes over them and begins an unfinished one at its
 * first step. The current run is held in cts, and isSyncCompleted decides whether one may start.
 */
using System.Reflection;
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data;
using Halden.Data.Flags;
using Halden.Data.Requirements;
using Halden.Scenarios.Overlay;
using Halden.Scenarios.Steps;
using Halden.Ui.Load;
using Halden.Ui.Oops;
using Halden.Ui.Splash;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Scenarios;

/// <summary>After each sign-in, leads the player through the lessons of "tutorials.json" that he has not finished.</summary>
public sealed class TutorialController : ScenarioController, IDefaultBindGlobal, IInitializable, IDisposable
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly FlagsController flagsController = null!;
    [ZInject] readonly LoadPresenter loadPresenter = null!;
    [ZInject] readonly RequirementController requirementController = null!;
    [ZInject] readonly SplashPresenter splashPresenter = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;

    CancellationTokenSource? cts;
    /// <summary>
    /// False from sign-out to the next sync, so a catalogue update in between starts nothing.
    /// </summary>
    bool isSyncCompleted;

    /// <summary>Whoever signs in has finished all lessons: for tests, and for developers who want the plain game.</summary>
    public bool SkipsLessons { get; set; }

    public void Initialize()
    {
        eventDispatcher.Subscribe<OnSyncCompleted>(OnSyncCompleted);
        eventDispatcher.Subscribe<OnTutorialsUpdated>(Start);
        eventDispatcher.Subscribe<OnRestart>(OnSignedOut);
        eventDispatcher.Subscribe<OnOopsShown>(OnSignedOut);
    }

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnSyncCompleted>(OnSyncCompleted);
        eventDispatcher.Unsubscribe<OnTutorialsUpdated>(Start);
        eventDispatcher.Unsubscribe<OnRestart>(OnSignedOut);
        eventDispatcher.Unsubscribe<OnOopsShown>(OnSignedOut);
        CancelRun();
    }

    /// <summary>Marks every lesson as done.</summary>
    public void SkipTutorial()
    {
        // Comes before the flags are set: a run looks at a lesson's flag only on entering it, so
        // the current lesson would otherwise go on.
        CancelRun();
        scenarioService.ResetAutostartMission();
        foreach (var tutorial in scenarioService.GetTutorials()) MarkDone(tutorial);
        tutorialPresenter.SafeCloseWindow(CancellationToken.None).Forget();
    }

    public async Task RunTutorials(IReadOnlyList<TutorialModel> tutorials, CancellationToken token)
    {
        if (tutorials.Count == 0) return;
        var types = GetStepsType();
        try
        {
            foreach (var tutorial in tutorials) await RunTutorial(tutorial, types, token);
        }
        finally
        {
            // RunStep sets this for each step and leaves it so. Without the reset, a run that ends
            // or is cancelled on a meta step would leave it active.
            scenarioService.SetMetaStepActive(false);
        }
    }

    public async Task RunTutorial(TutorialModel tutorial, Dictionary<string, (Type Type, ConstructorInfo Constructor)> types, CancellationToken token)
    {
        if (IsDone(tutorial)) return;
        var data = tutorial.GetData();
        if (IsSkipped(data.skipReqs)) EngineConsole.Log($"Skip step '{data.tutorialId}'");
        else
        {
            await WaitReqsComplete(data.waitReqs, token);
            EngineConsole.Log($"Run tutorial '{data.tutorialId}'");
            for (int index = 0; index < data.steps.Length;) index = await PassStep(data, index, types, token);
        }
        // A run cancelled just as its last step returned must not set the flag, or the lesson
        // would not be shown again.
        token.ThrowIfCancellationRequested();
        MarkDone(tutorial);
    }

    public Task WaitReqsComplete(RequirementData[] reqs, CancellationToken token) =>
        Wait.Until(() => requirementController.IsRequirementCompleted(reqs), token);

    /// <returns>The index of the step that comes next.</returns>
    async Task<int> PassStep(TutorialData tutorial, int index, Dictionary<string, (Type Type, ConstructorInfo Constructor)> types, CancellationToken token)
    {
        var step = tutorial.steps[index];
        if (!types.TryGetValue(step.type, out var kind))
        {
            EngineConsole.LogError($"Failed to run step '{step.stepId}' (tutorial '{tutorial.tutorialId}'): Unknown type");
            // An unknown type costs the lesson this one step; the rest still runs.
            return index + 1;
        }
        if (!kind.Type.IsDefined(typeof(IgnoreLoaderAttribute)))
            await Wait.Until(() => !splashPresenter.IsShown && !loadPresenter.IsShown, token);
        // Judged before the wait for waitReqs, so a step that can be skipped does not hold up the
        // lesson for conditions that may not come.
        if (IsSkipped(step.skipReqs)) return Skip(tutorial, index);

        await WaitReqsComplete(step.waitReqs, token);
        if (step.skipReqs.Length == 0) await RunStep(kind.Type, kind.Constructor, tutorial.GetRawStep(index), token);
        else
        {
            using var race = CancellationTokenSource.CreateLinkedTokenSource(token);
            // The step races its own skip requirements. Whichever finishes first ends the step's
            // turn, and cancelling the shared token stops the other.
            var first = await Task.WhenAny(
                WaitReqsComplete(step.skipReqs, race.Token),
                RunStep(kind.Type, kind.Constructor, tutorial.GetRawStep(index), race.Token));
            race.Cancel();
            // WhenAny does not throw for the task that won; this await passes on its error or
            // cancellation.
            await first;
        }
        return index + 1;
    }

    /// <summary>Jumps only go forward.</summary>
    static int Skip(TutorialData tutorial, int index)
    {
        var step = tutorial.steps[index];
        EngineConsole.Log($"Skip step '{step.stepId}'");
        if (step.skipToStepId == "") return index + 1;
        // The search starts behind the current step. From index 2, a target at 5 gives 5, while a
        // target at 1 is not found and step 3 follows after the error. On the last step there is
        // nothing to search and the result is -1.
        int target = Array.FindIndex(tutorial.steps, index + 1, later => later.stepId == step.skipToStepId);
        if (target >= 0) return target;
        EngineConsole.LogError($"Failed to skip step '{step.stepId}': Skip step '{step.skipToStepId}' not found");
        return index + 1;
    }

    /// <summary>
    /// An empty list means the step or lesson is not skipped, whatever the requirement controller
    /// answers for no requirements.
    /// </summary>
    bool IsSkipped(RequirementData[] skipReqs) => skipReqs.Length > 0 && requirementController.IsRequirementCompleted(skipReqs);
    bool IsDone(TutorialModel tutorial) => flagsController.HasTutorialFlag(tutorial.TutorialId);
    void MarkDone(TutorialModel tutorial) => flagsController.SetFlag(tutorial.TutorialId, true, Constants.tutorialFlagSection);

    void OnSyncCompleted()
    {
        isSyncCompleted = true;
        if (SkipsLessons && !scenarioService.GetTutorials().All(IsDone)) SkipTutorial();
        else Start();
    }

    void Start()
    {
        // Comes before the check, so an update of the catalogue ends a run on the old lessons even
        // when no new one may start.
        CancelRun();
        if (!isSyncCompleted) return;
        cts = new();
        RunTutorials(scenarioService.GetTutorials(), cts.Token).Forget();
    }

    /// <summary>The next run sets its mission anew; the player may be another one by then.</summary>
    void OnSignedOut()
    {
        isSyncCompleted = false;
        CancelRun();
        scenarioService.ResetAutostartMission();
    }

    void CancelRun()
    {
        cts?.Cancel();
        cts = null;
    }
}

/// <summary>The catalogue of lessons has changed.</summary>
public sealed class OnTutorialsUpdated;
