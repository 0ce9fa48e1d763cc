/*
 * Gathers the attribution, the advertising id and the install referrer, and sends them to the
 * server in one command. Initialize starts a wait in the background; Init starts the package,
 * whose callbacks fill the fields that this wait watches. SendWhenReady goes on once attribution
 * and advertising id are there, the main connection stands and the state is synced, so without
 * Init nothing is sent. Where a record names no partner, DecodePartner tries the referrer. Dispose
 * cancels the waits and the sending.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Net;
using Halden.SignIn;
using Quillfen.Kinlay.Analytics;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Halden.Services.Attribution;

/// <summary>Finds out which partner has brought the player and tells the server, once in a run. Only the partner is logged.</summary>
public sealed class AdjustController : IInitializable, IDisposable, IDefaultBindGlobal
{
    public const string NOT_SET = "unknown", organic = "Organic";
    const string hashPostfix = "-qum";

    [ZInject] readonly GameSettings gameSettings = null!;
    [ZInject] readonly IQvServerFacade serverFacade = null!;
    [ZInject] readonly IRequestResponseManager http = null!;
    [ZInject] readonly MarloCheckDomainAvailability domains = null!;
    [ZInject] readonly PracticeAttribution sdk = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;

    readonly CancellationTokenSource life = new();
    /// <summary>
    /// Null means that no answer has come yet. An empty advertising id counts as an answer and is
    /// sent as it is, not as NOT_SET.
    /// </summary>
    string? googleAdId, sourceInstallReferer;
    bool adjustReceived;

    public string Partner { get; set; } = NOT_SET;

    public void Initialize() => SendWhenReady().Forget();

    /// <summary>Starts the package, whose answers the sending waits for.</summary>
    public void Init()
    {
        sdk.Start(new(
            gameSettings.adjustAppToken, IsProduction: true, line => EngineConsole.Log(line),
            EventTracked: report => EngineConsole.Log($"Event tracked successfully! {report}"),
            EventFailed: report => EngineConsole.Log($"Event tracking failed! {report}"),
            SessionTracked: report => EngineConsole.Log($"Session tracked successfully! {report}"),
            SessionFailed: report => EngineConsole.Log($"Session tracking failed! {report}"),
            OnDeferredDeeplink, record => OnAttributionChanged(record).Forget()));
        // PracticeAttribution posts the attribution before these two answers, so
        // OnAttributionChanged can run while the referrer is still null; DecodePartner therefore
        // waits a frame.
        sdk.GetAdvertisingId(id => googleAdId = id);
        sdk.GetInstallReferrer(OnInstallReferrerDetail);
    }

    public void Dispose() => life.Cancel();

    public static bool IsOrganic(AttributionRecord record) => string.IsNullOrEmpty(record.Campaign) && record.Network == organic;

    /// <summary>Null when the record cannot tell.</summary>
    public static string? GetPartner(AttributionRecord record)
    {
        // A record with only the network "Organic" gives "Organic"; a tracker name takes
        // precedence over it.
        if (IsOrganic(record)) return string.IsNullOrEmpty(record.TrackerName) ? organic : record.TrackerName;
        // The campaign "Summer(campaign_id)" gives "Summer". No campaign on a network other than
        // organic gives null, which makes OnAttributionChanged turn to the referrer.
        return string.IsNullOrEmpty(record.Campaign) ? null : record.Campaign.Replace("(campaign_id)", "");
    }

    /// <summary>
    /// The decoder's answer is plain text, so an error is told from a campaign name by these JSON
    /// keys.
    /// </summary>
    public static bool PartnerIsServerError(string text) => text.Contains("\"error\":") || text.Contains("\"debug_id\":");

    public async MarloTask<string?> TryDecodePartnerAndroid(string? referrer)
    {
        var connection = gameSettings.connectionSettings;
        EngineConsole.Log($"projectId:: {connection.kinProjectId} clientType:: {connection.clientType}");
        try
        {
            return await AdjustHelper.GetCampaignGroupNameByInstallReferrer(
                isDev: true, referrer, connection.kinProjectId, connection.clientType, http, domains);
        }
        catch (Exception error)
        {
            // A failure ends as NOT_SET instead of being thrown on; otherwise adjustReceived would
            // stay false and SendWhenReady would wait on.
            EngineConsole.LogWarning("The referrer cannot be decoded: " + error.Message);
            return NOT_SET;
        }
    }

    async Task OnAttributionChanged(AttributionRecord record)
    {
        EngineConsole.Log($"OnAttributionChanged {record}");
        Partner = GetPartner(record) ?? await DecodePartner();
        // Must follow the line above: SendWhenReady watches this flag and would otherwise send the
        // old Partner while the referrer is still being decoded.
        adjustReceived = true;
    }

    /// <summary>Does not wait for the store: it takes whatever referrer has come by the next frame.</summary>
    async Task<string> DecodePartner()
    {
        EngineConsole.Log("Wait install referer");
        await Wait.NextFrame(life.Token);
        EngineConsole.Log("Wait TryDecodePartnerAndroid");
        var decoding = TryDecodePartnerAndroid(sourceInstallReferer);
        string? name = await decoding;
        EngineConsole.Log($"Wait TryDecodePartnerAndroid Ended result: {decoding.Status}");
        return string.IsNullOrEmpty(name) || PartnerIsServerError(name) ? NOT_SET : name;
    }

    void OnInstallReferrerDetail(InstallReferrer referrer)
    {
        EngineConsole.Log("OnInstallReferrerDetail change");
        if (referrer.Error != null) EngineConsole.LogError($"Install ref error {referrer.ErrorCode}\n{referrer.Error}");
        EngineConsole.Log(referrer.Text == null ? "Install referrer not found" : $"Install referrer: {referrer.Text}\nInstallreferer send to server");
        sourceInstallReferer = referrer.Text;
    }

    static void OnDeferredDeeplink(string? link)
    {
        EngineConsole.Log("Deferred deeplink reported!");
        EngineConsole.Log(link == null ? "Deeplink URL is null!" : "Deeplink URL: " + link);
    }

    async Task SendWhenReady()
    {
        await Wait.Until(() => adjustReceived && googleAdId != null && serverFacade.IsMainConnected && BaseInitState.Synced, life.Token);
        string adjustId = OrUnknown(sdk.DeviceId);
        EngineConsole.Log($"AdjustController send command, partner: {Partner}");
        // Without a device id both the id and the text that is hashed are "unknown". The arrived
        // partner tells only whether a referrer text came, not whether Partner was decoded from
        // it.
        var command = new UpdateMarketingDataCommand(
            Partner, adjustId, KinlayConnect.GetHashString(adjustId, hashPostfix), googleAdId!, OrUnknown(sdk.Idfa), idfv: NOT_SET,
            arrivedPartner: sourceInstallReferer != null ? "install_referrer" : "sdk", sourceInstallReferer ?? "");
        await commandServer.SendCommandAndForget(command, life.Token);
    }

    static string OrUnknown(string id) => id.Length > 0 ? id : NOT_SET;
}
