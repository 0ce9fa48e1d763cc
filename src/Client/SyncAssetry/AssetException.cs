namespace Halden.SyncAssetry;

/// <summary>An asset is missing, damaged or not allowed.</summary>
public sealed class AssetException(string message) : Exception(message);
