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

    public async MarloTask Parse(CancellationToken token = default)
    {
        if (kinlay.Payload is { } payload) Data = payload["d"] as JObject ?? payload;
        string? named = (string?)kinlay.Payload?["p"];
        string? id = named ?? kinlay.Referrer?.ExtId;
        string? channel = named != null ? (string?)kinlay.Payload!["rtype"] : kinlay.Referrer?.Type;
        if (string.IsNullOrEmpty(id)) return;
        var found = await kinlay.Profile!.GetExt([id], UserProperty.EXT_ID);
        token.ThrowIfCancellationRequested();
        if (found.Users.FirstOrDefault() is not { } user) return;
        User = user;
        Channel = channel;
    }
}
