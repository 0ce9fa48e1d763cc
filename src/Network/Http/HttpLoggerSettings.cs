namespace Quillfen.Network.Http;

/// <summary>Which answers are logged by their length only, beside those that carry credentials.</summary>
public sealed record HttpLoggerSettings(
    int MaxResponseLength = int.MaxValue, Predicate<HttpResponse>? ShouldSuppressBodyPredicate = null);
