using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Parameter = System.Collections.Generic.KeyValuePair<string, string>;

namespace Halden.RemoteLog;

/// <summary>A text for the collector with what is known about its sender, in order. Keys may repeat; their case does not count.</summary>
public struct LogEntry(string? type, string body, params IEnumerable<Parameter> parameters) : IEnumerable<Parameter>
{
    Parameter[]? parameters = [.. parameters];

    public LogEntry(string body, params IEnumerable<Parameter> parameters) : this(null, body, parameters) { }

    public string? Type { get; } = type;
    public string Body { get; } = body;
    public readonly int ParametersCount => Parameters.Length;

    readonly Parameter[] Parameters => parameters ?? [];

    public readonly Parameter this[int index] => Parameters[index];

    /// <summary>The value of the first pair with the key; none when there is none. A new key is appended.</summary>
    [DisallowNull]
    public string? this[string key]
    {
        readonly get => IndexOf(key) is >= 0 and var index ? Parameters[index].Value : null;
        set
        {
            // Copies of the entry share the array, so it is never written to.
            int index = IndexOf(key);
            if (index < 0) parameters = [.. Parameters, new(key, value)];
            else parameters = [.. Parameters[..index], new(Parameters[index].Key, value), .. Parameters[(index + 1)..]];
        }
    }

    public readonly IEnumerator<Parameter> GetEnumerator() => Parameters.AsEnumerable().GetEnumerator();
    readonly IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    readonly int IndexOf(string key) => Array.FindIndex(Parameters, pair => pair.Key.Equals(key, StringComparison.OrdinalIgnoreCase));
}

/// <param name="Id">The stored log's name; null when it was not stored.</param>
public readonly record struct SendSkeinResult(string? Id);
