using Newtonsoft.Json;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;

namespace Quillfen.Kinlay.Profiles;

public interface IProfileResponse
{
    User[] Users { get; }
    ApiError? Error { get; set; }
    bool Success { get; }
}

public sealed class ProfileResponse(User[]? users = null, ApiError? error = null) : IProfileResponse
{
    public User[] Users { get; } = users ?? [];
    public ApiError? Error { get; set; } = error;
    public bool Success => Error == null;

    public override string ToString() => $"Success : {Success}. {Error?.Message ?? string.Join(", ", Users.Select(user => user.Id))}";
}

sealed class ProfileResponseInternal : ApiResponseBase
{
    [JsonProperty("profiles")] public User[]? Users { get; set; }
    [JsonProperty("provider")] public ProviderType ProviderType { get; set; }

    /// <summary>Users without a provider get that of the reply.</summary>
    public void Normalize()
    {
        Users ??= [];
        foreach (var user in Users.Where(user => user.Provider == 0)) user.Provider = ProviderType;
    }
}
