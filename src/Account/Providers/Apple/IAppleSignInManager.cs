/*
 * Describes the contract with the phone's sign-in package and the data that crosses it. A request
 * takes one callback for its answer and one for an AppleError, and Update has to be called
 * repeatedly for those callbacks to run. Credentials arrive as ICredential, so a caller that needs
 * the code or tokens must test for AppleIDCredential.
 */
namespace Quillfen.Kinlay.Providers.Apple;

/// <summary>The sign-in package of a phone's own account. It calls back from <see cref="Update"/> only.</summary>
public interface IAppleSignInManager
{
    bool IsCurrentPlatformSupported { get; }
    Action<string>? CredentialsRevokedCallback { get; set; }

    void GetCredentialState(string userId, Action<CredentialState> onState, Action<AppleError> onError);
    void QuickLogin(Action<ICredential> onCredential, Action<AppleError> onError);
    void LoginWithAppleId(LoginOptions options, Action<ICredential> onCredential, Action<AppleError> onError);
    void Update();
}

/// <summary>
/// Values are bits and can be combined: IncludeFullName | IncludeEmail is 3.
/// </summary>
[Flags]
public enum LoginOptions
{
    None = 0,
    IncludeFullName = 1,
    IncludeEmail = 2,
}

public enum CredentialState
{
    Revoked = 0,
    Authorized = 1,
    NotFound = 2,
    Transferred = 3,
}

public enum AuthorizationErrorCode
{
    Unknown = 1000,
    Canceled = 1001,
    InvalidResponse = 1002,
    NotHandled = 1003,
    Failed = 1004,
}

public interface ICredential
{
    string? User { get; }
}

/// <summary>
/// Record equality compares the two byte arrays by reference, so credentials with equal bytes in
/// different arrays are not equal.
/// </summary>
public sealed record AppleIDCredential(
    string? User, byte[]? AuthorizationCode, byte[]? IdentityToken, string? Email = null, PersonName? FullName = null) : ICredential;

public sealed record PersonName(string? FamilyName, string? GivenName, string? Nickname);

public sealed record AppleError(
    int Code, string Domain, string? LocalizedDescription,
    string? FailureReason = null, string? RecoverySuggestion = null, string[]? RecoveryOptions = null)
{
    /// <summary>
    /// Maps the raw number to a named code, and an undefined one to Unknown: 1001 gives Canceled, 7
    /// gives Unknown. The raw Code stays available for logs.
    /// </summary>
    public AuthorizationErrorCode AuthorizationCode =>
        Enum.IsDefined((AuthorizationErrorCode)Code) ? (AuthorizationErrorCode)Code : AuthorizationErrorCode.Unknown;

    /// <summary>
    /// Null and empty recovery options both print as "null"; two options "a" and "b" print as
    /// "a|b".
    /// </summary>
    public override string ToString() =>
        $"code:{Code}; domain:{Domain}; description:{LocalizedDescription}; reason:{FailureReason}; recoverySuggestion:{RecoverySuggestion}; "
        + $"recoveryOptions:{(RecoveryOptions is { Length: > 0 } ? string.Join('|', RecoveryOptions) : "null")}";
}
