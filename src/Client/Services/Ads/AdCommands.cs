using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Services.Ads;

/// <summary>The server has noted that the player wants to see a film.</summary>
[CommandData("xclient.ad.requested")]
public sealed class OnAdRequestedCommand : IData
{
    /// <summary>In place of a number: the day's films are used up.</summary>
    public const long NoFilmLeft = -1;

    [DataName("data/uid")] public long requestId;
}

/// <summary>The player has seen it.</summary>
[CommandData(BackEnum.Game, "xserver.ad_showed")]
public sealed class AdShownCommand(long requestId) : IData
{
    [DataName("request_id")] public long requestId = requestId;

    public AdShownCommand() : this(0) { }
}
