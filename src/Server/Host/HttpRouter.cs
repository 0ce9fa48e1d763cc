using System.Net;
using System.Reflection;
using Quillfen.Network.Http;

namespace Server.Host;

/// <summary>Takes each HTTP call to the method that serves its path, in a turn of its own.</summary>
public sealed class HttpRouter(Turns turns, Action<Exception> failed)
{
    readonly Dictionary<string, Func<HttpRequest, HttpResponse>> handlers = [];

    public void Add(object feature, MethodInfo method) =>
        handlers.Add(method.GetCustomAttribute<ServesAttribute>()!.Path,
            method.CreateDelegate<Func<HttpRequest, HttpResponse>>(feature));

    public HttpResponse Answer(HttpRequest request)
    {
        if (Find(request.Uri.AbsolutePath) is not { } handler) return new(request, 404);
        if (RepeatsAKey(request.Uri)) return new(request, 400);
        var response = new HttpResponse(request, 500);
        try
        {
            turns.Run(() => response = handler(request));
        }
        catch (Refusal refusal)
        {
            return new(request, 400, HttpBody.Text(refusal.Message));
        }
        catch (Exception error)
        {
            failed(error);
            return new(request, 500); // Also when only the commit has failed.
        }
        return response;
    }

    static bool RepeatsAKey(Uri uri) =>
        uri.Query.TrimStart('?').Split('&').CountBy(pair => WebUtility.UrlDecode(pair.Split('=')[0])).Any(key => key.Value > 1);

    /// <summary>The handler of the path itself, else the one of the nearest folder above it.</summary>
    Func<HttpRequest, HttpResponse>? Find(string path)
    {
        if (handlers.TryGetValue(path, out var handler)) return handler;
        for (int end = path.LastIndexOf('/'); end >= 0; end = end > 0 ? path.LastIndexOf('/', end - 1) : -1)
            if (handlers.TryGetValue(path[..(end + 1)], out handler)) return handler;
        return null;
    }
}
