using Engine;
using Halden.Scenarios.Missions;

namespace Halden.Match.Handlers;

/// <summary>Runs the steps that the server sends in a mission, several at a time, and ends them when the server or the match does.</summary>
public sealed class MissionHandler : BaseHandler<OnMissionCommand>
{
    [ZInject] readonly CombatTutorialPresenter combatTutorialPresenter = null!;
    [ZInject] readonly MissionController missionController = null!;

    HeldSteps steps = null!;

    protected override void OnInitialization()
    {
        steps = new(missionController);
        missionController.Life.Register(steps.EndAll);
    }

    protected override void OnCommandReceived(OnMissionCommand command) => Handle(command, missionController.Life).Forget();

    async Task Handle(OnMissionCommand command, CancellationToken token)
    {
        if (command.command == "SkipMatchPreview")
        {
            combatTutorialPresenter.SkipMatchDelay();
            return;
        }
        await combatTutorialPresenter.WaitMatchDelayEnd(token);
        if (command.command == "EndStep") steps.End((int?)command.payload["id"] ?? 0);
        else await steps.Run(command.stepId, command.command, command.payload, token);
    }
}
