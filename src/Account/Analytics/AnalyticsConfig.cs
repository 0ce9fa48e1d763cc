using Engine;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Analytics;

/// <summary>Which project's events go where.</summary>
public sealed class AnalyticsConfig
{
    /// <param name="environment">Null is what the program really runs on, whatever platform it tells the account service.</param>
    /// <param name="buildVersion">Null is the program's.</param>
    /// <param name="maxBatchMessageLength">In bytes, for whole batches alone.</param>
    public AnalyticsConfig(
        string project, bool useProductionEndPoint, int maxParallelRequests, string? environment, string? buildVersion,
        bool zeroCodeIsSuccess, int maxBatchMessageLength)
    {
        if (string.IsNullOrEmpty(project)) throw new ArgumentException("project can not be null or empty!");
        if (maxBatchMessageLength <= 0) throw new ArgumentException("maxBatchMessageLength must be greater than 0");
        Project = project;
        MaxParallelRequests = maxParallelRequests;
        Environment = environment ?? AnalyticsConstants.GetEnvironmentByRuntimePlatform(Platform.DESKTOP);
        BuildVersion = buildVersion ?? App.Version;
        ZeroCodeIsSuccess = zeroCodeIsSuccess;
        MaxBatchMessageLength = maxBatchMessageLength;
        EndpointUrl = useProductionEndPoint ? AnalyticsConstants.StatsSendEndpointProd : AnalyticsConstants.StatsSendEndpointDev;
    }

    public Uri EndpointUrl { get; }
    public string Project { get; }
    public string Environment { get; }
    public string BuildVersion { get; }
    /// <summary>No answer counts as a good one.</summary>
    public bool ZeroCodeIsSuccess { get; }
    public int MaxBatchMessageLength { get; }
    public int MaxParallelRequests { get; }
}
