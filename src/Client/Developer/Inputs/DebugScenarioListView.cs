/*
 * Prints the ids of the missions as a numbered list above the inherited input field, and turns the
 * number typed there back into an id. Started takes one snapshot of the ids, and both the printed
 * numbers and GetResult index into it, so they agree even if the service's missions change later.
 */
using System.Globalization;
using Engine;
using Halden.Scenarios;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Inputs;

/// <summary>Lists the missions and takes the number of one.</summary>
[Template("debug_scenario_list")]
public sealed class DebugScenarioListView : DebugInputFieldView
{
    [ZInject] readonly ScenarioService scenarioService = null!;
    readonly Text label = Sentence("", 32);
    string[] currentScenarioIds = [];

    public override bool GetResult(out string result)
    {
        // With three missions listed, "2" gives the last id, while "3", "-1" and "abc" give false
        // and an empty result.
        bool isListed = int.TryParse(inputField.Field.Value, CultureInfo.InvariantCulture, out int index)
            && index >= 0 && index < currentScenarioIds.Length;
        result = isListed ? currentScenarioIds[index] : "";
        return isListed;
    }

    protected override Component Build()
    {
        label.Align = 0;
        return Column(Gap, Column(0, label).Pad(28, 24, 28, 0).On(RowPlate()), base.Build());
    }

    protected override void Started()
    {
        base.Started();
        currentScenarioIds = [.. scenarioService.GetMissions().Select(mission => mission.Id)];
        label.Value = string.Concat(currentScenarioIds.Select((id, index) => $"{index}. {id}\n"));
    }
}
