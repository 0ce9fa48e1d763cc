using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Scenarios.Missions;

[CommandData(BackEnum.Game, "xserver.sync_tutorial")]
public sealed class GetPveTutorialCommand : IData;

[CommandData("xclient.sync.tutorial")]
public sealed class OnGetPveTutorialCommand : IData
{
    /// <summary>Which scripts of the survival mission are done.</summary>
    [DataName("pve")] public Dictionary<string, bool> steps = [];
}

[CommandData(BackEnum.Game, "xserver.set_tutorial_flag")]
public sealed class SetPveTutorialFlagCommand : IData
{
    /// <summary>The id of a script.</summary>
    [DataName("step_id")] public string stepId = "";
    [DataName("value")] public bool value;
}
