using System.Net;

namespace Quillfen.Network.Http;

/// <summary>The proxy that the system names, for all but this machine: no proxy can reach that, and none shall see a login.</summary>
public sealed class SystemProxy : IWebProxy
{
    public static readonly SystemProxy PastLoopback = new();

    public ICredentials? Credentials
    {
        get => HttpClient.DefaultProxy.Credentials;
        set => HttpClient.DefaultProxy.Credentials = value;
    }

    public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : HttpClient.DefaultProxy.GetProxy(destination);
}
