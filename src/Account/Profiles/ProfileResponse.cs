using Newtonsoft.Json;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;

namespace Quillfen.Kinlay.Profiles;

public sealed class ProfileResponse(User[]? users = null, ApiError? error = null)
{
    public User[] Users { get; } = users ?? [];
    public ApiError? Error { get; set; } = error;
    public bool Success => Error == null;

    public override string ToString() => $"Success : {Success}. {Error?.Message ?? string.Join(", ", Users.Select(user => user.Id))}";
}

sealed class ProfileResponseInternal : ApiResponseBase
{
    [JsonProperty("profiles")] public User[]? Users { get; set; }
}
