/*
 * Sends an install referrer to the account service and returns the campaign group name it answers
 * with. GetCampaignGroupNameByInstallReferrer checks the referrer, builds the body and the address
 * with the helpers below, and posts them over a Marlo connection. A failed answer is logged and
 * becomes null, while a missing referrer is an error of the caller and throws.
 */
using System.Net;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Analytics;

/// <summary>Finds out which campaign has brought a player.</summary>
public static class AdjustHelper
{
    /// <summary>Null when the account service cannot tell.</summary>
    public static async MarloTask<string?> GetCampaignGroupNameByInstallReferrer(
        bool isDev, string? installReferrer, int projectId, string? clientType,
        IRequestResponseManager? http, MarloCheckDomainAvailability domains, CancellationToken token = default)
    {
        // Both null and "" throw ArgumentNullException. As the method is async, the exception
        // reaches the caller at the await.
        if (string.IsNullOrEmpty(installReferrer)) throw new ArgumentNullException(nameof(installReferrer));
        var content = HttpBody.Text(GetContent(projectId, installReferrer, clientType));
        var request = new HttpRequest(HttpMethod.Post, GetEndpoint(isDev), content);
        var response = await GetMarloConnection(http, domains).RegisterRequest(request, token);
        // Needs both success and a body. The log below then tells the two failures apart: success
        // without a body, or a refused request with its reason and status.
        if (response is { IsSuccess: true, Body: { } body }) return body.AsText();
        EngineConsole.LogError(response.IsSuccess ? "Expected non empty content but received empty"
            : $"Request is not successful, reason: {response.Reason}, status_code: {(HttpStatusCode)response.Status}");
        return null;
    }

    public static IMarloHttpConnection GetMarloConnection(IRequestResponseManager? http, MarloCheckDomainAvailability domains) =>
        MarloHttpConnection.Over(http, domains);

    public static Uri GetEndpoint(bool isDev) => ServiceAddress.Of(HttpExtentions.BuildHost(isDev, sandbox: null), "/api/adjust/decode");
    /// <summary>
    /// Fixed to Android, so every body built by GetContent names that platform.
    /// </summary>
    public static int GetPlatform() => (int)Platform.ANDROID;

    /// <summary>
    /// client_type is left out altogether when it is null, rather than sent as a JSON null. The
    /// text is written without line breaks or indents.
    /// </summary>
    public static string GetContent(int projectId, string installReferrer, string? clientType)
    {
        var content = new JObject { ["project"] = projectId, ["platform"] = GetPlatform(), ["install_referrer"] = installReferrer };
        if (clientType != null) content["client_type"] = clientType;
        return content.ToString(Formatting.None);
    }
}
