namespace Quillfen.Kinlay.Providers.Apple;

/// <summary>What the sign-in package has given last.</summary>
public sealed class AppleIDGateway : IProviderGateway
{
    public string? LastLoggedInUserId { get; set; }
    public ICredential? LastLoggedInCredential { get; set; }
}
