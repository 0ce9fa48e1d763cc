namespace Quillfen.Kinlay.Providers;

/// <summary>A provider's bridge to the sign-in of its platform; each provider knows its own.</summary>
public interface IProviderGateway;

/// <summary>For providers that need no bridge.</summary>
public sealed class GatewayController : IProviderGateway;
