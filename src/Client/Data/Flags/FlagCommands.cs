/*
 * Carries the player's flags both ways: the sync brings whole sections by name, each a table of
 * keys, while a save sends one flag.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Data.Flags;

[CommandData("xclient.sync.flags")]
public sealed class OnSyncFlagsCommand : IData
{
    [DataName("data")] public Dictionary<string, Dictionary<string, bool>> data = [];
}

[CommandData(BackEnum.Game, "xserver.save_flag")]
public sealed class SaveFlagCommand : IData
{
    [DataName("ident")] public string ident = "";
    [DataName("section")] public string section = "";
    [DataName("value")] public bool value;
}
