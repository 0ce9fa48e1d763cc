using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Backend;

/// <summary>How signing in to the project ended.</summary>
public class MarloAuthorizeResult
{
    public bool Success { get; set; }
    public MarloAuthorizeError ErrorType { get; set; }
    public string? ErrorMessage { get; set; }
    public IMarloAuthorizeErrorData? ErrorData { get; set; }
    /// <summary>The server's reply as it came, credentials included.</summary>
    [Obsolete("For Inner Use only!")] public JObject? __backcomaptibilityJsonObject { get; set; }

    public override string ToString() => "Result:" + (Success ? "Success" : $"Failed Reason: {ErrorType} ({ErrorMessage})");
}

public enum MarloAuthorizeError
{
    None = 0,
    LoginProviderCanceled = 1,
    LoginProviderDisabled = 2,
    LoginProviderFailed = 3,
    ServerAuthError = 4,
    LocalAuthError = 5,
    GDPRRequired = 6,
    GDPRRemoval = 7,
    MaintenanceMode = 8,
    LocalMergeSameProviderError = 9,
}

/// <summary>More about a failure, where the project has more to say.</summary>
public interface IMarloAuthorizeErrorData;

/// <summary>What the project itself said.</summary>
public class MarloAuthorizeJsonError : IMarloAuthorizeErrorData
{
    public JObject? Data { get; set; }
}
