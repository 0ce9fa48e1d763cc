using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Api;

/// <summary>One call to the account service.</summary>
public sealed class ApiRequest<TRequestData>
{
    public ApiRequest(ApiRequestSession? session, string path)
    {
        Log.AssertNotNull(session, "ApiRequest: checking session");
        Log.AssertNotNullOrEmpty(path, "ApiRequest: checking path");
        Session = session;
        Path = path;
    }

    public TRequestData? Data { get; init; }
    public ApiRequestSession? Session { get; }
    public string Path { get; }
    public Dictionary<string, string>? AdditionalQuery { get; init; }

    /// <summary>The call or its answer carries credentials, which no log may show.</summary>
    public bool IsSecret { get; init; }
}
