using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Modules;

namespace Halden.Combat.Buffs;

/// <summary>Makes buffs out of their definitions, each for one application.</summary>
public sealed class BuffFactory(Scope container)
{
    readonly Prepared<BuffDef> definitions = new(container);

    /// <param name="level">Counts when there is no source.</param>
    public IBuff Create(BuffDef def, IEntity? target, IEntity? source, int level, Vector2 position)
    {
        var buff = (BuffDef)definitions.Get(def).Clone();
        buff.Initialize(def, target, source, level, position);
        return buff;
    }

    public IBuff Create(Buffer.BuffResult chosen, Vector2 position) =>
        Create(chosen.BuffDef, chosen.Target, chosen.Source, chosen.Source.Level, position);

    /// <param name="faction">On whom it works, seen from the owner of its source.</param>
    public MapBuff CreateMapBuff(BuffDef def, IEntity source, Vector2 position, AllyEnum faction) =>
        new(Create(def, null, source, source.Level, position), source, position, faction);
}
