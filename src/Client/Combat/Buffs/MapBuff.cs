/*
 * Ties a buff to a position and a side, so that the controller can handle it like a buff on an
 * entity. Calls go on to the wrapped buff, with the side added when it is applied or removed.
 */
using System.Numerics;
using Halden.Combat.Entities;
using Halden.Combat.Maps;

namespace Halden.Combat.Buffs;

/// <summary>A buff at its place on the map, with the side that it works on.</summary>
public sealed class MapBuff(IBuff buff, IEntity source, Vector2 position, AllyEnum faction)
{
    public IEntity Source => source;
    public Vector2 Position => position;
    /// <summary>
    /// Fails on creation for a buff that is no IMapBuff, before the controller sees it.
    /// </summary>
    public IMapBuff BuffDef { get; } = buff as IMapBuff ?? throw new ArgumentException($"Buff {buff.SourceId} not affect map");
    public AllyEnum Faction => faction;
    public bool IsValid => BuffDef.IsValid;
    public bool IsOver => BuffDef.IsOver;

    public void ApplyBuff() => BuffDef.ApplyBuff(faction);
    public void RemoveBuff() => BuffDef.RemoveBuff(faction);
    public bool IsBetter(MapBuff other) => BuffDef.IsBetter(other.BuffDef);

    /// <summary>
    /// Two clash when they share a cell and their inner buffs clash; the side is not compared.
    /// </summary>
    public bool IsAlreadyBuff(MapBuff other) =>
        Map.WorldToCell(other.Position) == Map.WorldToCell(position) && other.BuffDef.IsAlreadyBuff(BuffDef);

    public override string? ToString() => BuffDef.ToString();
}
