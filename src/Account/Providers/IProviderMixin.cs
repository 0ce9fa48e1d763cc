using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers;

/// <summary>What a platform adds to every login.</summary>
public interface IProviderMixin
{
    void Init(Platform platform, JObject? applicationData, InitAndLoginParams initParams);
    void Login(InitAndLoginResult initResult);
    void InitComplete(InitAndLoginResult result);
    /// <summary>May add to the login's data.</summary>
    void LoginComplete(InitAndLoginResult result);
}
