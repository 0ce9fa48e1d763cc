using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Halden.Data;
using Halden.Data.Cards;

namespace Server.Combat;

/// <summary>What a tower, unit or spell is at one level.</summary>
sealed class EntityStats
{
    EntityStats(string id, int level, float radius, IEnumerable<IModule> modules)
    {
        (Id, Level, Radius) = (id, level, radius);
        foreach (var module in modules)
            switch (module)
            {
                case VictimModule victim: (MaxHealth, Priority) = (victim.GetMaxHealth(level), victim.Priority); break;
                case AttackModule attack: Attack = attack; break;
                case AggressionModule charge: Charge = charge; break;
                case SpawnModule spawner: Spawner = spawner; break;
                case ManaModule source: Source = source; break;
                case TimeTriggerModule pulse: Pulse = pulse; break;
                case AreaModule area: Area = area; break;
                case EnergyModule energy: Energy = energy; break;
                case DerelictModule derelict: Derelict = derelict; break;
                case ComebackModule: StrikesBack = true; break;
            }
    }

    public EntityStats(CardData card, int level) : this(card.id.Value!, level, card.physicalRadius, card.modules) =>
        (Mana, Size, Tag, IsTower) = (card.requiredMana, card.size, card.tag, true);

    public EntityStats(PawnData unit, int level) : this(unit.id, level, unit.physicalRadius, unit.modules) { }

    public EntityStats(SpellData spell, int level) : this(spell.id.Value!, level, 0, []) =>
        (Mana, Tag, SpellParts, Radius) = (spell.requiredMana, spell.tag, spell.parts, spell.previewRadius);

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
    public AggressionModule? Charge { get; }
    public SpawnModule? Spawner { get; }
    public ManaModule? Source { get; }
    public TimeTriggerModule? Pulse { get; }
    public AreaModule? Area { get; }
    public EnergyModule? Energy { get; }
    public DerelictModule? Derelict { get; }
    public bool StrikesBack { get; }
    public List<Part>? SpellParts { get; }

    public MoveTypeEnum MoveType => Attack?.MoveType ?? MoveTypeEnum.None;
    public bool Flies => MoveType == MoveTypeEnum.Air;
}
