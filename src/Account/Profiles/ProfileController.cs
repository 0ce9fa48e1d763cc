using Quillfen.Kinlay.Capabilities;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Profiles;

/// <summary>Finds people, as far as the player's kind of account allows it. What it does not allow finds nobody.</summary>
public sealed class ProfileController
{
    readonly MethodsFeature? allowedMethods;
    readonly ProfileRequestHolder holder;

    public ProfileController(ProfileRequestHolderInitParam initParams, ProfileRequestHolderSettings settings, MethodsFeature? allowedMethods)
        : this(allowedMethods, CreateHolder(initParams, settings)) { }

    public ProfileController(MethodsFeature? allowedMethods, ProfileRequestHolder? holder)
    {
        Log.AssertNotNull(allowedMethods, "ProfileController: allowedMethods is null");
        Log.AssertNotNull(holder, " ProfileController: holder is null ");
        this.allowedMethods = allowedMethods;
        this.holder = holder!;
    }

    public MarloTask<ProfileResponse> Get(IReadOnlyList<string> uids, params UserProperty[] properties) =>
        Run(ProfileRequestType.Get, "Get", HasAny(uids) ? allowedMethods?.ProfileRequestGet : null, new(properties, uids));

    /// <param name="extUid">Ids at the social network.</param>
    public MarloTask<ProfileResponse> GetExt(IReadOnlyList<string> extUid, params UserProperty[] properties) =>
        Run(ProfileRequestType.GetExt, "GetExt", HasAny(extUid) ? allowedMethods?.ProfileRequestGet : null, new(properties, extUid));

    public MarloTask<ProfileResponse> Friends(UserProperty[] properties, int friendsLimit) =>
        Run(ProfileRequestType.Friends, "Friends", allowedMethods?.ProfileRequestFriends, new(properties, FriendsLimit: friendsLimit));

    public MarloTask<ProfileResponse> AppFriends(params UserProperty[] properties) =>
        Run(ProfileRequestType.AppFriends, "Appfriends", allowedMethods?.ProfileRequestAppfriends, new(properties));

    static ProfileRequestHolder? CreateHolder(ProfileRequestHolderInitParam initParams, ProfileRequestHolderSettings settings)
    {
        Log.AssertNotNull(initParams, "ProfileController: initParams is null");
        return Log.AssertNotNull(settings, "ProfileController: settings is null") ? Sdk.Factory.CreateProfileRequestHolder(initParams, settings) : null;
    }

    static bool HasAny(IEnumerable<string> ids) => ids.Any(id => !string.IsNullOrEmpty(id));

    MarloTask<ProfileResponse> Run(ProfileRequestType type, string name, MethodsFeatureContent? method, ProfileRequest parameters)
    {
        if (method is { Supported: true }) return holder.RunRequest(type, parameters);
        Log.Trace($"ProfileController: You passed and empty userlist or feature Profile.{name} "
            + "is not supported for this provider/platform. Returning empty list");
        return MarloTasksUtilities.GetCompletedTask(new ProfileResponse());
    }
}
