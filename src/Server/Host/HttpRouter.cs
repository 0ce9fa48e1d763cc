using System.Reflection;
using Quillfen.Network.Http;

namespace Server.Host;

/// <summary>Takes each HTTP call to the method that serves its path, in a turn of its own.</summary>
public sealed class HttpRouter(Turns turns, Action<Exception> failed)
{
    readonly Dictionary<string, Func<HttpRequest, HttpResponse>> functions = [];

    public void Add(object feature, MethodInfo method) =>
        functions.Add(method.GetCustomAttribute<ServesAttribute>()!.Path, method.CreateDelegate<Func<HttpRequest, HttpResponse>>(feature));

    public HttpResponse Answer(HttpRequest request)
    {
        if (Find(request.Uri.AbsolutePath) is not { } function) return new(request, 404);
        var response = new HttpResponse(request, 500);
        try
        {
            turns.Run(() => response = function(request));
        }
        catch (Exception error)
        {
            failed(error);
        }
        return response;
    }

    /// <summary>The function of the path itself, else the one of the nearest folder above it.</summary>
    Func<HttpRequest, HttpResponse>? Find(string path)
    {
        if (functions.TryGetValue(path, out var function)) return function;
        for (int end = path.LastIndexOf('/'); end >= 0; end = end > 0 ? path.LastIndexOf('/', end - 1) : -1)
            if (functions.TryGetValue(path[..(end + 1)], out function)) return function;
        return null;
    }
}
