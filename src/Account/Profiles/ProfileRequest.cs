using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Profiles;

public enum ProfileRequestType
{
    Get = 0,
    Friends = 1,
    AppFriends = 2,
    GetExt = 3,
}

/// <param name="FriendsLimit">0 is no limit.</param>
public sealed record ProfileRequest(IReadOnlyList<UserProperty>? Properties, IReadOnlyList<string>? Uids = null, int FriendsLimit = 0);
