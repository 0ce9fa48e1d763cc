/*
 * Gathers what the battle needs to know of one tower, pawn or spell at one level, so that other
 * code reads properties instead of searching module lists. Each public constructor takes one kind
 * of data and passes the common part to the private one, which sorts the modules by type. A
 * property whose module is absent keeps null, 0 or false, and callers test for that: without
 * Energy, for instance, a tower can't be chosen as a parent. Nothing here can be set after
 * construction; health and other changing state belong to the entities.
 */
using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Halden.Data;
using Halden.Data.Cards;

namespace Server.Combat;

/// <summary>What a tower, pawn or spell is at one level.</summary>
sealed class EntityStats
{
    /// <summary>
    /// Modules of a type not listed are passed over without error. If two of the same type occur,
    /// the later one wins.
    /// </summary>
    EntityStats(string id, int level, float radius, IEnumerable<IModule> modules)
    {
        Id = id;
        Level = level;
        Radius = radius;
        foreach (var module in modules)
            switch (module)
            {
                case VictimModule victim:
                    // Health is worked out for the level here, while attack, spawner and the like
                    // are kept as whole modules.
                    MaxHealth = victim.GetMaxHealth(level);
                    Priority = victim.Priority;
                    break;
                case AttackModule attack: Attack = attack; break;
                case AggressionModule charge: Aggression = charge; break;
                case SpawnModule spawner: Spawner = spawner; break;
                case ManaModule source: ManaSource = source; break;
                case TimeTriggerModule trigger: TimeTrigger = trigger; break;
                case AreaModule area: Area = area; break;
                case EnergyModule energy: Energy = energy; break;
                case DerelictModule derelict: Derelict = derelict; break;
                case FogModule fog: FogRadius = fog.Radius; break;
                case MobCapabilityModule room: MobCapacity = room.MobCapacityAmount; break;
                case ComebackModule: HasComeback = true; break;
            }
    }

    /// <summary>
    /// The only constructor that sets IsTower, which Build demands. A nexus comes this way as well
    /// and differs by its tag.
    /// </summary>
    public EntityStats(CardData card, int level) : this(card.id.Value!, level, card.physicalRadius, card.modules)
    {
        Mana = card.requiredMana;
        Size = card.size;
        Tag = card.tag;
        IsTower = true;
    }

    /// <summary>
    /// Mana stays 0, Size stays 1 and IsTower false, since pawns are spawned and not played from
    /// the hand.
    /// </summary>
    public EntityStats(PawnData pawn, int level) : this(pawn.id, level, pawn.physicalRadius, pawn.modules) =>
        Capacity = pawn.capacity;

    /// <summary>
    /// The module list is empty, so a spell has no health, attack or energy. What it does lies in
    /// its parts alone.
    /// </summary>
    public EntityStats(SpellData spell, int level) : this(spell.id.Value!, level, spell.previewRadius, [])
    {
        Mana = spell.requiredMana;
        Tag = spell.tag;
        SpellParts = spell.parts;
    }

    public string Id { get; }
    public int Level { get; }
    /// <summary>In physics cells; of a spell what it covers.</summary>
    public float Radius { get; }
    public int Mana { get; }
    public int Size { get; } = 1;
    public CardTag Tag { get; }
    public bool IsTower { get; }
    public bool IsNexus => Tag == CardTag.Nexus;
    /// <summary>0 for what can't be hit.</summary>
    public float MaxHealth { get; }
    public int Priority { get; }
    public AttackModule? Attack { get; }
    public AggressionModule? Aggression { get; }
    public SpawnModule? Spawner { get; }
    public ManaModule? ManaSource { get; }
    public TimeTriggerModule? TimeTrigger { get; }
    public AreaModule? Area { get; }
    public EnergyModule? Energy { get; }
    public DerelictModule? Derelict { get; }
    public bool HasComeback { get; }
    /// <summary>In map cells; none for what reveals nothing.</summary>
    public int? FogRadius { get; }
    /// <summary>The room that a pawn takes in a siege, and the room that a tower gives to its holder.</summary>
    public int Capacity { get; }
    public int MobCapacity { get; }
    /// <summary>
    /// Null for towers and pawns; Cast tells a spell by this.
    /// </summary>
    public List<Part>? SpellParts { get; }

    public MoveTypeEnum MoveType => Attack?.MoveType ?? MoveTypeEnum.None;
    /// <summary>
    /// Compares for equality, not for a flag: a move type that combines air with ground does not
    /// count as flying, nor does an entity without an attack module, whose type is None.
    /// </summary>
    public bool Flies => MoveType == MoveTypeEnum.Air;
}
