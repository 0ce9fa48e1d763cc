using Engine;

namespace Halden.Services.Attribution;

/// <summary>
/// Stands in for an attribution package and for a store's referrer. It asks nobody, and answers in the next frame
/// what it was given: by default that the player has come by himself, and has no identifiers.
/// </summary>
public sealed class PracticeAttribution(Loop loop) : IDefaultBindGlobal
{
    public AttributionRecord Attribution { get; set; } = new(Network: AdjustController.organic);
    public InstallReferrer Referrer { get; set; } = new();
    public string AdvertisingId { get; set; } = "";
    public string DeviceId { get; set; } = "";
    public string Idfa { get; set; } = "";

    /// <summary>Null before the start.</summary>
    public AttributionConfig? Config { get; private set; }

    public void Start(AttributionConfig config)
    {
        Config = config;
        loop.Post(_ => config.AttributionChanged(Attribution), null);
    }

    public void GetAdvertisingId(Action<string> callback) => loop.Post(_ => callback(AdvertisingId), null);
    public void GetInstallReferrer(Action<InstallReferrer> callback) => loop.Post(_ => callback(Referrer), null);
}

public sealed record AttributionConfig(
    string AppToken, bool IsProduction, Action<string> Log,
    Action<TrackingReport> EventTracked, Action<TrackingReport> EventFailed,
    Action<TrackingReport> SessionTracked, Action<TrackingReport> SessionFailed,
    Action<string?> DeferredDeeplink, Action<AttributionRecord> AttributionChanged);

/// <summary>What has brought the player. It holds no identifier of his, so it may be logged.</summary>
public sealed record AttributionRecord(
    string? Campaign = null, string? Network = null, string? TrackerName = null, string? AdGroup = null, string? Creative = null,
    string? ClickLabel = null, double? CostAmount = null, string? CostCurrency = null, string? CostType = null, string? TrackerToken = null);

public sealed record TrackingReport(string? Message, string? Timestamp, string? EventToken, string? CallbackId, bool? WillRetry);

public sealed record InstallReferrer(string? Text = null, int ErrorCode = 0, Exception? Error = null);
