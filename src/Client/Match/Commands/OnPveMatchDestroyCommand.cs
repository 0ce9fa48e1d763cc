using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>The end of a survival match.</summary>
[CommandData("xclient.pve.match.destroy")]
public sealed class OnPveMatchDestroyCommand : IData
{
    [DataName("result")] public MatchResultEnum result;
}

public enum MatchResultEnum
{
    [DataName("win")] Win = 1,
    [DataName("lose")] Lose,
    [DataName("draw")] Draw,
    /// <summary>Saved, to go on another time.</summary>
    [DataName("frozen")] Frozen,
}
