using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Scenarios.Missions;

/// <summary>One script of the survival mission, from content/pve.json.</summary>
public sealed class PveData : IData
{
    /// <summary>The server remembers under it that the script is done.</summary>
    [DataName("id")] public string id = "";
    /// <summary>The following scripts do not wait for it.</summary>
    [DataName("async")] public bool isAsync;
    [DataName("steps")] public StepData[] steps = [];

    public sealed class StepData : IData, ICustomData
    {
        /// <summary>By which "EndStep" names it; 0 for none.</summary>
        [DataName("id")] public int stepId;
        [DataName("cmd")] public string cmd = "";

        JToken raw = new JObject();

        public void Parse(DataParser parser, JToken token) => raw = token;

        /// <summary>The step's own data stands beside "id" and "cmd".</summary>
        public JToken GetRaw() => raw;
    }
}
