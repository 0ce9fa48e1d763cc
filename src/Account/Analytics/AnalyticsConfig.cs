using Engine;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Analytics;

/// <summary>Which project's events go where.</summary>
public sealed class AnalyticsConfig
{
    /// <param name="environment">
    /// By default the system on which the program runs, whatever platform it names to the account service.
    /// </param>
    /// <param name="buildVersion">By default that of the program.</param>
    /// <param name="maxBatchMessageLength">In bytes. It limits the messages of whole batches only.</param>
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
    /// <summary>Whether a call counts as a success when no answer came (status 0).</summary>
    public bool ZeroCodeIsSuccess { get; }
    public int MaxBatchMessageLength { get; }
    public int MaxParallelRequests { get; }
}
