/*
 * Reads one requirement of a buffer from JSON and checks it by passing both levels to
 * RequirementHelper. Parse must have set the type to Level before IsCompleted is called, which
 * throws for any other type.
 */
using Halden.Data.Requirements;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>What a buffer asks of its targets, such as a level of at most its own.</summary>
public sealed class BufferReqsData : IData, ICustomData
{
    [DataName("action", Ignore = true)] public string? ActionType { get; private set; }
    [DataName("req_type", Ignore = true)] public BuffRequirementEnum ReqType { get; private set; }

    public bool IsCompleted(int bufferLevel, int targetLevel) => ReqType == BuffRequirementEnum.Level
        ? RequirementHelper.CheckValue(ActionType, bufferLevel, targetLevel)
        : throw new ArgumentOutOfRangeException(nameof(ReqType), ReqType, "Unknown requirement");

    public void Parse(DataParser parser, JToken token)
    {
        ActionType = (string?)token["action"];
        // A missing type reaches the parser as empty text, not as null.
        ReqType = parser.ParseEnum<BuffRequirementEnum>((string?)token["req_type"] ?? "");
    }
}
