/*
 * Names the placement behind each ad action; AdsService flattens it into a map from action to
 * placement id.
 */
using Quillfen.Stratum.Data;

namespace Halden.Services.Ads;

/// <summary>Which film belongs to which button.</summary>
public sealed class AdvertData : IData
{
    [DataName("ad/actions")] public Dictionary<string, ActionData> actions = [];

    public sealed class ActionData : IData
    {
        [DataName("placement")] public string placementId = "";
    }
}
