using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Profiles;

/// <summary>Asks the account service for profiles.</summary>
public class ProfileRequestHolder(IRequestResponseManager http, ApiRequestSession session, string? applicationId)
{
    public virtual async MarloTask<ProfileResponse> RunRequest(ProfileRequestType requestType, ProfileRequest parameters)
    {
        if (Body(requestType, parameters) is not { } body) return new(error: ApiError.FromMessage("Uids should be set!"));
        var request = new ApiRequest<JObject>(session, PathOf(requestType)) { Data = body };
        var reply = await http.RegisterRequest<JObject, ProfileResponseInternal>(request);
        return new(reply.Users, reply.Error);
    }

    static string PathOf(ProfileRequestType type) => "v3/profile/" + type switch
    {
        ProfileRequestType.Get => "get",
        ProfileRequestType.Friends => "friends",
        ProfileRequestType.AppFriends => "appfriends",
        ProfileRequestType.GetExt => "get_ext",
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    JObject? Body(ProfileRequestType type, ProfileRequest parameters)
    {
        var properties = (parameters.Properties ?? []).Aggregate(default(UserProperty), (all, one) => all | one);
        var body = new JObject { ["properties"] = (int)(properties == 0 ? UserProperty.DEFAULT : properties) };
        if (type is ProfileRequestType.Get or ProfileRequestType.GetExt && parameters.Uids == null) return null;
        if (type == ProfileRequestType.Get) body["uids"] = new JArray(parameters.Uids!);
        if (type == ProfileRequestType.Friends && parameters.FriendsLimit > 0) body["limit"] = parameters.FriendsLimit;
        if (type == ProfileRequestType.GetExt) (body["ext_ids"], body["application"]) = (new JArray(parameters.Uids!), applicationId);
        return body;
    }
}
