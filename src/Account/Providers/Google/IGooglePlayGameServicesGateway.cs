namespace Quillfen.Kinlay.Providers.Google;

public enum SignInInteractivity
{
    NoPrompt = 0,
    PromptAlways = 1,
    PromptOnce = 2,
}

public enum SignInStatus
{
    Success = 0,
    UiSignInRequired = 1,
    DeveloperError = 2,
    NetworkError = 3,
    InternalError = 4,
    Canceled = 5,
    AlreadyInProgress = 6,
    Failed = 7,
    NotAuthenticated = 8,
}

/// <summary>The games sign-in package, which answers every request.</summary>
public interface IGooglePlayGameServicesGateway : IProviderGateway
{
    /// <param name="callback">Gets a code that is good once; none or an empty one on failure.</param>
    void GetAnotherServerAuthCode(bool reAuthenticateIfNeeded, Action<string?> callback);
    bool IsAuthenticated();
    void Authenticate(SignInInteractivity signInInteractivity, Action<SignInStatus> callback);
    string? GetUserImageUrl();
    string? GetUserEmail();
    string? GetUserDisplayName();
    void SignOut();
    /// <summary>From now on the initialized package is used.</summary>
    void Active();
    void InitPlatform(GooglePlayInitAndLoginParams parameters);
}
