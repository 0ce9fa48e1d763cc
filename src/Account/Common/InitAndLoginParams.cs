using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.OAuth;

namespace Quillfen.Kinlay.Common;

public enum LoginType
{
    Common = 0,
    /// <summary>Without asking the player anything.</summary>
    SilentOnly = 1,
}

/// <summary>How to sign in with one kind of account; each provider has its own class of these.</summary>
public abstract class InitAndLoginParams(ProviderType provider, LoginType loginType)
{
    public ProviderType Provider { get; } = provider;
    public LoginType LoginType { get; } = loginType;

    /// <summary>For tests: the account service answers a merge with a conflict.</summary>
    public bool ForceMergeError { get; set; }
    /// <summary>For tests: the account service refuses the sign-in.</summary>
    public bool ForceAuthFailure { get; set; }

    public IOAuthController? CustomCanvasOAuthController { get; set; }
    public string? CustomDesktopAuthHost { get; set; }
    /// <summary>Stops the removal of the player's data that is under way.</summary>
    public bool CancelGdprRemoval { get; set; }
    public JObject? ExtraProjectData { get; set; }
    public string[]? PaymentInitSKU { get; set; }
    public bool ShouldUseOldPayment { get; set; }
    public bool DoNotEarlyInitPaymentProviders { get; set; }
}

/// <summary>For providers that need nothing of their own.</summary>
public sealed class DummyInitAndLoginParams(ProviderType provider, LoginType loginType) : InitAndLoginParams(provider, loginType);
