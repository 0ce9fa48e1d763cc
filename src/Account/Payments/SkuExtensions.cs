using Quillfen.Kinlay.Sdk;

namespace Quillfen.Kinlay.Payments;

public static class SkuExtensions
{
    /// <summary>What the store's product ids begin with, if the session says so.</summary>
    public static string? GetSkuNamespace(this PlatformConfig? platformConfig, bool shouldReturnEmptyString) =>
        (string?)platformConfig?.Public?["sku_namespace"] is { } text && (text.Length > 0 || shouldReturnEmptyString) ? text : null;
}
