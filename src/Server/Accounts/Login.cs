using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Server.Accounts;

/// <summary>Somebody who has proven who they are, by one kind of account.</summary>
/// <param name="Names">All by which the account may be known.</param>
/// <param name="ProviderData">What the client's provider keeps for its next login.</param>
public sealed record Login(ProviderType Provider, IReadOnlyList<string> Names, JObject? ProviderData = null)
{
    /// <summary>
    /// The names of the device's guest. An account that has no game yet leads to the guest's, so it never begins an empty one.
    /// </summary>
    public IReadOnlyList<string> Guests { get; init; } = [];
}
