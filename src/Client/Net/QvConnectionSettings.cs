using Halden.SignIn;
using Quillfen.Network.Fronts;

namespace Halden.Net;

/// <summary>One connection: where its front listens, which backs it has, and what lets the player in.</summary>
public sealed class QvConnectionSettings(string authString, string someExtra)
{
    const string buildVersion = "proto_alpha_2";

    public string mainBackId { get; private set; } = "";
    public List<string> backIds { get; } = [];

    /// <summary>One address for each back; the first that answers serves all.</summary>
    public List<Uri> urls { get; } = [];

    public void Add(PumiceShopBackEndData? back, bool isMainBack = false)
    {
        if (back == null) return;
        backIds.Add(back.id);
        urls.Add(new(back.host + "/"));
        if (isMainBack) mainBackId = back.id;
    }

    public AuthMessage Authorize(string backId) =>
        new(authString, buildVersion, backId == mainBackId, someExtra.Length > 0 ? new Dictionary<string, string> { ["some_extra"] = someExtra } : null);
}
