namespace Halden.SignIn;

/// <summary>An attempt to sign in has ended, well or not.</summary>
public sealed class OnKinSocialAuthorized;
