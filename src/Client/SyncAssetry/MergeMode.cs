namespace Halden.SyncAssetry;

/// <summary>Which assets several keys stand for: those of the first key, of any of them, or of all of them.</summary>
public enum MergeMode
{
    UseFirst,
    Union,
    Intersection,
}
