using Halden.Pve;
using Server.Host;

namespace Server.Survival;

/// <summary>The players' regions of survival. None is open yet.</summary>
sealed class Regions
{
    /// <summary>The end of a match waits for the commit of this command.</summary>
    [Answers]
    void Send(ForceSyncPveCommand _) { }
}
