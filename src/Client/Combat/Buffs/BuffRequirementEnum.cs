/*
 * Names what a requirement compares; BufferReqsData.IsCompleted throws for anything but Level.
 */
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

public enum BuffRequirementEnum
{
    Unknown,
    [DataName("level")] Level
}
