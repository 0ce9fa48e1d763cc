using Quillfen.Stratum.Data;

namespace Halden.Data.Sync;

/// <summary>What the last sync brought: one entry for each file of the catalog.</summary>
public sealed class SyncFilesData : IData
{
    [DataName("check_list")] public List<SyncSourceData> checkList = [];
}

public sealed class SyncSourceData : IData
{
    [DataName("version")] public int version = 1;
    [DataName("source_name")] public string sourceName = "";
    /// <summary>The digest by which the catalog named it.</summary>
    [DataName("zip_sum")] public string zipSum = "";
    /// <summary>The file itself, or what was unpacked from it.</summary>
    [DataName("file_names")] public List<string> fileNames = [];
    [DataName("tag")] public string tag = "";
}
