namespace Server.Host;

/// <summary>
/// Marks the method that answers HTTP calls to a path, or to all below it when it ends with "/".
/// It takes an HttpRequest and returns an HttpResponse; a <see cref="Refusal"/> is answered with status 400.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ServesAttribute(string path) : Attribute
{
    public string Path { get; } = path;
}
