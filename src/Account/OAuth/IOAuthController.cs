using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.OAuth;

/// <summary>Lets the player sign in on a page of the provider and brings its answer.</summary>
public interface IOAuthController
{
    void Login(OAuthConnectionSettings settings, Action<Result<OAuthTokenData>> callback, CancellationToken token);
    void Logout();
}
