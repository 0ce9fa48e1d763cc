using System.Text;

namespace Quillfen.Network.Http;

/// <summary>The bytes that a request or a response carries, and what they are.</summary>
public sealed record HttpBody(byte[] Bytes, string? ContentType)
{
    public static HttpBody Text(string text, string mediaType = "text/plain") => new(Encoding.UTF8.GetBytes(text), mediaType);
    public static HttpBody Json(string json) => Text(json, "application/json");

    public string AsText() => Encoding.UTF8.GetString(Bytes);
}
