namespace Quillfen.Kinlay.Providers;

/// <summary>The way by which a player reaches the practice account. The game takes the first; a developer may choose another.</summary>
public enum SignInRoute
{
    Google,
    GoogleBrowser,
    Apple,
    AppleBrowser,
    AppleWebView,
}
