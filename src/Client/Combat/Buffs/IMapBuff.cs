namespace Halden.Combat.Buffs;

/// <summary>A buff that can lie on the map. The side is seen from the owner of its source.</summary>
public interface IMapBuff : IBuff
{
    void ApplyBuff(AllyEnum side);
    void RemoveBuff(AllyEnum side);
}
