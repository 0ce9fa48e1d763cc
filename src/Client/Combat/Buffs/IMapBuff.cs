namespace Halden.Combat.Buffs;

/// <summary>A buff that can lie on the map.</summary>
public interface IMapBuff
{
    /// <summary>On whom it works, seen from the owner of its source.</summary>
    AllyEnum Faction { get; set; }
}
