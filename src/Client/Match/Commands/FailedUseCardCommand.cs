using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>A card that the client itself refused to play.</summary>
[CommandData(BackEnum.Lobby, "xserver.failed_use_card")]
public sealed class FailedUseCardCommand : IData
{
    /// <summary>"no_build_area", "obstacle" or "no_mana".</summary>
    [DataName("reason")] public string reason = "";
    [DataName("card_id")] public string cardId = "";
    /// <summary>Index of the map cell.</summary>
    [DataName("tile")] public int tile;
}
