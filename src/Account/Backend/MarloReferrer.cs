using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Backend;

/// <summary>Who brought this player to the game.</summary>
public sealed class MarloReferrer(IKinlaySDK kinlay)
{
    public User? User { get; private set; }
    public string? Channel { get; private set; }
    public JObject? Data { get; private set; }

    public async MarloTask Parse()
    {
        string? id = null, channel = null;
        if (kinlay.Payload is { } payload)
        {
            (id, channel) = ((string?)payload["p"], (string?)payload["rtype"]);
            Data = payload["d"] as JObject ?? payload;
        }
        if (id == null) (id, channel) = (kinlay.Referrer?.ExtId, kinlay.Referrer?.Type);
        if (string.IsNullOrEmpty(id)) return;
        var found = await kinlay.Profile!.GetExt([id], UserProperty.EXT_ID);
        if (found.Users.FirstOrDefault() is { } user) (User, Channel) = (user, channel);
    }
}
