using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Profiles;

/// <summary>Asks the account service for profiles.</summary>
public class ProfileRequestHolder
{
    static readonly Dictionary<ProfileRequestType, string> paths = new()
    {
        [ProfileRequestType.Get] = "v3/profile/get",
        [ProfileRequestType.Friends] = "v3/profile/friends",
        [ProfileRequestType.AppFriends] = "v3/profile/appfriends",
        [ProfileRequestType.GetExt] = "v3/profile/get_ext",
    };

    readonly ProfileRequestHolderInitParam initParams;
    readonly ProfileRequestHolderSettings settings;

    public ProfileRequestHolder(ProfileRequestHolderInitParam initParams, ProfileRequestHolderSettings settings)
    {
        this.initParams = initParams;
        this.settings = settings;
        Log.AssertNotNull(initParams, "Checking initParams");
        Log.AssertNotNull(initParams?.HttpManager, "Checking HttpManager");
        Log.AssertNotNull(initParams?.ApiSession, "Checking ApiSession");
    }

    public virtual async MarloTask<ProfileResponse> RunRequest(ProfileRequestType requestType, ProfileRequest? parameters)
    {
        if (!paths.TryGetValue(requestType, out string? path)) return Refuse($"requestType of type {requestType} is not supported!");
        if (parameters == null) return Refuse("Profile request is null!");
        if (requestType is ProfileRequestType.Get or ProfileRequestType.GetExt && parameters.Uids == null) return Refuse("Uids should be set!");
        var request = new ApiRequest<JObject>(initParams.ApiSession, path) { Data = Body(requestType, parameters) };
        var reply = await initParams.HttpManager.RegisterRequest<JObject, ProfileResponseInternal>(request);
        reply.ProviderType = settings.ProviderType;
        return new(reply.Users, reply.Error);
    }

    static ProfileResponse Refuse(string message) => new(error: ApiError.FromMessage(message));

    JObject Body(ProfileRequestType type, ProfileRequest parameters)
    {
        var properties = (parameters.Properties ?? []).Aggregate(default(UserProperty), (all, one) => all | one);
        var body = new JObject { ["properties"] = (int)(properties == 0 ? UserProperty.DEFAULT : properties) };
        if (type == ProfileRequestType.Get) body["uids"] = new JArray(parameters.Uids!);
        if (type == ProfileRequestType.Friends && parameters.FriendsLimit > 0) body["limit"] = parameters.FriendsLimit;
        if (type == ProfileRequestType.GetExt)
        {
            body["ext_ids"] = new JArray(parameters.Uids!);
            body["application"] = settings.ApplicationId;
        }
        return body;
    }
}

public sealed record ProfileRequestHolderInitParam(IRequestResponseManager HttpManager, ApiRequestSession ApiSession, ISocialProvider? Provider);

public sealed record ProfileRequestHolderSettings(ProviderType ProviderType, string? ApplicationId, Platform Platform);
