/*
 * Holds the settings for sending logs and the addresses they go to. The record checks project name
 * and size limit while it is constructed, so an instance with an empty name or no room for a log
 * cannot be made; SkeinURI then picks one of the two endpoints in SkeinConsts.
 */
using Quillfen.Network.Http;

namespace Halden.RemoteLog;

/// <param name="MaxLogSize">In bytes.</param>
/// <param name="ThrowWhenLogTooLong">Else the end is cut off.</param>
public sealed record SkeinConfig(
    string ProjectName, bool UseProductionEndpoint, int MaxLogSize,
    bool IncludePackageVersions, bool ThrowWhenLogTooLong, string? Version)
{
    /// <summary>
    /// An empty name throws the same ArgumentNullException as null.
    /// </summary>
    public string ProjectName { get; } =
        string.IsNullOrEmpty(ProjectName) ? throw new ArgumentNullException(null, "projectName can not be null or empty!") : ProjectName;

    public int MaxLogSize { get; } = MaxLogSize > 0 ? MaxLogSize : throw new ArgumentException("MaxLogSize must be greater than 0");

    /// <summary>
    /// Worked out at each read, so a copy made using "with" and another UseProductionEndpoint gets
    /// the matching address.
    /// </summary>
    public Uri SkeinURI => UseProductionEndpoint ? SkeinConsts.ProductionEndpoint : SkeinConsts.DevelopmentEndpoint;
}

public static class SkeinConsts
{
    public const string ExceptionLogType = "exception", CrashLogType = "crash";

    public static Uri ProductionEndpoint => ServiceAddress.Of(ServiceAddress.Hosts.Logs, "/addlog");
    public static Uri DevelopmentEndpoint => ServiceAddress.Of(ServiceAddress.Hosts.LogsDev, "/addlog");
}
