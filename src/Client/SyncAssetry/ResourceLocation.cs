namespace Halden.SyncAssetry;

/// <summary>Where a bundle or an asset lies.</summary>
/// <param name="InternalId">A bundle's file, or an asset's name within its bundle.</param>
/// <param name="Dependencies">The bundles of an asset; the first one holds it.</param>
public sealed record ResourceLocation(string Key, string InternalId, params ResourceLocation[] Dependencies)
{
    public override string ToString() => InternalId;
}
