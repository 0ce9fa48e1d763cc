using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Common;

namespace Halden.Combat.Buffs;

/// <summary>
/// The data holds the definitions of buffs. <see cref="BuffFactory"/> makes a copy of one for each application. Without
/// an override a buff is over at once and changes nothing here, since the server does the work.
/// </summary>
public abstract class BuffDef : GameDef, IBuff, ICloneable
{
    [ZInject] protected readonly Clock clock = null!;

    BuffDef? originDef;
    int level;

    public IEntity? Parent { get; private set; }
    public IEntity? Source { get; private set; }
    public Vector2 TargetPosition { get; private set; }
    public string SourceId => Id;
    public int Level => Source?.Level ?? level;

    public virtual bool IsValid => Helper.IsValidEntity(Parent);
    public virtual bool IsOver => true;

    public virtual void Initialize(BuffDef def, IEntity? target, IEntity? source, int level, Vector2 position)
    {
        originDef = def;
        Parent = target;
        Source = source;
        this.level = level;
        TargetPosition = position;
    }

    public virtual void ApplyBuff() { }
    public virtual void RemoveBuff() { }

    public virtual bool IsBetter(IBuff other) => false;
    public virtual bool IsAlreadyBuff(IBuff other) => other.Parent == Parent && other.IsInstanceOf(originDef);
    public bool IsInstanceOf(BuffDef? def) => def != null && def == originDef;
    public virtual bool IsAffectTile(MapCell cell) => false;

    /// <summary>Whether a buffer may choose the entity for it.</summary>
    public virtual bool IsValidTarget(IEntity entity) => true;

    public object Clone() => MemberwiseClone();

    public override string ToString() => $"{Id} on {(object?)Parent ?? TargetPosition}";
}
