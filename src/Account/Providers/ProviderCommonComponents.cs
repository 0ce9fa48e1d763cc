using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.OAuth;
using Quillfen.Kinlay.Viral;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Providers;

/// <summary>What sign-in providers share with the library. One object for all who hold it: never copy it.</summary>
public sealed class ProviderCommonComponents
{
    public IRequestResponseManager? Http { get; set; }
    public IPayloadSerializer? Serializer { get; set; }
    public ApiRequestSession Session { get; set; } = new();
    public IOAuthController? CustomCanvasOAuthController { get; set; }
    public string? CustomDesktopAuthHost { get; set; }
}
