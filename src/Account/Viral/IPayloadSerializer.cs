using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Viral;

/// <summary>Writes any value as a short text for links and messages, and reads it again.</summary>
public interface IPayloadSerializer
{
    /// <summary>Null for nothing.</summary>
    string? Serialize(object? input, int maxlen, CancellationToken token = default);
    PayloadDeserializeResult? Deserialize(string? input, CancellationToken token = default);
    PayloadDeserializeResult<T>? Deserialize<T>(string? input, CancellationToken token = default);
}

/// <summary>A value that may have to come from the account service first.</summary>
public class PayloadDeserializeResult<T>
{
    public Result<T>? Result { get; private set; }
    public Action? OnReady { get; set; }
    public bool IsReady => Result != null;

    internal void Complete(Result<T> result)
    {
        Result = result;
        OnReady?.Invoke();
    }
}

public sealed class PayloadDeserializeResult : PayloadDeserializeResult<JToken>;
