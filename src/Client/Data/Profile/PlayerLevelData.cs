using Quillfen.Stratum.Data;

namespace Halden.Data.Profile;

/// <summary>The player's levels, from 1 without gaps.</summary>
public sealed class PlayerLevelData : IData
{
    [DataName("levelup")] public Dictionary<int, LevelData> levels = [];

    public sealed class LevelData : IData
    {
        /// <summary>All experience at which the level begins and ends.</summary>
        [DataName("exprange")] public int[] expRange = [];
    }
}
