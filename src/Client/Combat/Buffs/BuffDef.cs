using Halden.Combat.Modules;

namespace Halden.Combat.Buffs;

/// <summary>An effect on an entity, or on a part of the map, for a while.</summary>
public abstract class BuffDef : GameDef;
