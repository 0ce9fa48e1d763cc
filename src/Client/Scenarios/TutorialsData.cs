using Halden.Data;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Scenarios;

public sealed class TutorialsData : IData
{
    /// <summary>In the order in which they run.</summary>
    [DataName("missions")] public TutorialData[]? tutorials;
}

/// <summary>One lesson of the menu.</summary>
public sealed class TutorialData : IData, ICustomData
{
    [DataName("id")] public string tutorialId = "";
    /// <summary>When there are any and all hold, the lesson counts as done.</summary>
    [DataName("skip_reqs")] public RequirementData[] skipReqs = [];
    [DataName("wait_reqs")] public RequirementData[] waitReqs = [];
    [DataName("steps")] public TutorialStepData[] steps = [];

    JArray rawSteps = [];

    public void Parse(DataParser parser, JToken token) => rawSteps = (JArray)token["steps"]!;

    /// <summary>Each kind of step has further data of its own, which it reads from here.</summary>
    public JObject GetRawStep(int index) => (JObject)rawSteps[index];

    /// <summary>What all steps have.</summary>
    public class TutorialStepData : IData
    {
        [DataName("id")] public string stepId = "";
        [DataName("type")] public string type = "";
        [DataName("send_to_stat")] public bool sendToStat;
        /// <summary>Where to go on when this one is skipped; empty for the next one.</summary>
        [DataName("skip_to_step")] public string skipToStepId = "";
        [DataName("skip_reqs")] public RequirementData[] skipReqs = [];
        [DataName("wait_reqs")] public RequirementData[] waitReqs = [];
    }
}
