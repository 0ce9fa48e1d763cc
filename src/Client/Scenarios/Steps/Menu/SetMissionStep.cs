/*
 * Stores a mission for autostart in the scenario service and succeeds at once; no match is started
 * here. StartMissionStep can later read the pending mission from that service, and clears it when
 * it ends.
 */
using Engine;
using Halden.Data;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Menu;

/// <summary>From now on the start button of a mode leads into a mission.</summary>
[IgnoreLoader]
[method: DataName("set_mission")]
public sealed class SetMissionStep(SetMissionStepData data) : BaseScenarioStep
{
    [ZInject] readonly ScenarioService scenarioService = null!;

    public override bool IsMeta => data.gameMode != GameModeEnum.PvE;

    protected override async Task<Result> Run(CancellationToken token)
    {
        // Only PvE is told apart: GameModeEnum.Default, for example, is stored with pve false.
        scenarioService.SetAutostartMission(data.missionId, pve: data.gameMode == GameModeEnum.PvE, isAutostart: true);
        return Result.Success;
    }
}

public sealed class SetMissionStepData : TutorialData.TutorialStepData
{
    [DataName("game_mode")] public GameModeEnum gameMode;
    [DataName("item")] public string missionId = "";
}
