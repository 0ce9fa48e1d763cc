using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Capabilities;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers;

/// <summary>One kind of account, as the game sees it.</summary>
public interface ISocialProvider
{
    string Name { get; }
    ProviderType Id { get; }
    Features? Features { get; }
    JToken? Data { get; }
    IProviderGateway? Gateway { get; }
    bool Initializing { get; }
    bool Initialized { get; }
    bool Logging { get; }
    bool LoggedIn { get; }
}
