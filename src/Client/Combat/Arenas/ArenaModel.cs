using Quillfen.Stratum.Data;

namespace Halden.Combat.Arenas;

public sealed class ArenaData : IData
{
    [DataName("client/preview")] public string icon = "";
}

/// <summary>A map as the road shows it.</summary>
public sealed class ArenaModel(string arenaId, string icon)
{
    public string ArenaId { get; } = arenaId;
    public string Icon { get; } = icon;
    /// <summary>Whether the player's matches may take place there.</summary>
    public bool IsAllowed { get; set; }
}
