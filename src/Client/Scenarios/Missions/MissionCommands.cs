using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Scenarios.Missions;

/// <summary>A step of the script that the server follows in a mission.</summary>
[CommandData("xclient.mission.msg")]
public sealed class OnMissionCommand : IData
{
    /// <summary>The name of a step, or "SkipMatchPreview" or "EndStep".</summary>
    [DataName("cmd")] public string command = "";
    [DataName("payload")] public JObject payload = [];
    /// <summary>By which the server can end the step; 0 when it never will.</summary>
    [DataName("payload/step_id")] public int stepId;
}

/// <summary>What the server waits for has happened.</summary>
[CommandData(BackEnum.Lobby, "xserver.mission.cb")]
public sealed class MissionCallbackCommand : IData
{
    [DataName("key")] public long key;
}
