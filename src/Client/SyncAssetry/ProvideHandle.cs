namespace Halden.SyncAssetry;

/// <summary>One request to a provider, and its answer.</summary>
/// <param name="dependencies">What has been loaded for the dependencies of the location.</param>
public sealed class ProvideHandle(ResourceLocation location, Type type, params object?[] dependencies)
{
    public ResourceLocation Location => location;
    public Type Type => type;
    public IReadOnlyList<object?> Dependencies => dependencies;
    public object? Result { get; private set; }
    public bool IsSuccessful { get; private set; }
    public string? Error { get; private set; }

    public void Complete(object? result, bool isSuccessful, string? error = null)
    {
        Result = result;
        IsSuccessful = isSuccessful;
        Error = error;
    }
}
