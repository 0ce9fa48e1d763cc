/*
 * Turns the parsed content tables into lookups by id and refuses data that the battle has no
 * handling for. The constructor fills the lookups, then the settings and the comeback parts, and
 * checks them last, so a finished instance has passed the check. From then on the tables are only
 * read, while the store of stats grows as Stats meets new pairs of id and level. A failed check
 * throws out of the constructor, so one bad card stops the whole content from loading.
 */
using System.Diagnostics.CodeAnalysis;
using Halden.Combat.Buffs;
using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Settings;
using Newtonsoft.Json.Linq;
using Server.Content;

namespace Server.Combat;

/// <summary>The cards, pawns, buffs, maps, waves and settings that battles are fought with.</summary>
public sealed class BattleContent
{
    /// <summary>
    /// Compared with the exact runtime type, so a class derived from a listed one is still refused
    /// until it has its own entry.
    /// </summary>
    static readonly HashSet<Type> KnownModules =
    [
        typeof(VictimModule), typeof(AttackModule), typeof(RevolverAttackModule), typeof(AggressionModule), typeof(SpawnModule), typeof(ManaModule),
        typeof(TimeTriggerModule), typeof(AreaModule), typeof(EnergyModule), typeof(DerelictModule), typeof(ComebackModule),
        typeof(HealEnergyModule), typeof(OwnerChangeModule), typeof(FogModule), typeof(MobCapabilityModule)
    ];
    /// <summary>
    /// Being listed is not enough for two of these: RandomPointPart and BuffPart must also pass the
    /// conditions in Check.
    /// </summary>
    static readonly HashSet<Type> KnownParts =
    [
        typeof(ProjectilePart), typeof(DelayPart), typeof(AoEPart), typeof(AroundAoEPart), typeof(FlamethrowerPart), typeof(ChainPart),
        typeof(DamagePart), typeof(BuffPart), typeof(SpawnPart),
        typeof(AnimationPart), typeof(AttackCountAnimationTriggerPart), typeof(PlaySoundAttackPart), typeof(BlueprintPart), typeof(RandomPointPart)
    ];

    readonly Dictionary<string, CardData> towers;
    readonly Dictionary<string, SpellData> spells;
    readonly Dictionary<string, PawnData> pawns;
    readonly Dictionary<string, BuffDef> buffs;
    readonly Dictionary<string, MapData> maps;
    readonly Dictionary<string, WaveGroup[]> waves;
    /// <summary>
    /// Keyed by id and level together, as the same card has other stats at another level. Entries
    /// are never dropped.
    /// </summary>
    readonly Dictionary<(string, int), EntityStats> statsCache = [];

    public BattleContent(GameContent content)
    {
        towers = content.Table<CardData>("towers");
        spells = content.Table<SpellData>("spells");
        pawns = content.Table<PawnData>("pawns");
        buffs = content.Table<BuffDef>("buffs", parseWithType: true);
        maps = content.Table<MapData>("maps");
        waves = content.Parse("waves").Properties().ToDictionary(map => map.Name, map => WaveGroup.ReadAll(map.Value));
        Settings = content.Record<ServerSettingsData>("settings");
        // A module of another type becomes null here, and the next line turns that into an
        // exception.
        var comeback = content.Record<ComebackData>("comeback").Modules["attack"].ModuleDef as AttackSimpleModule;
        Comeback = comeback?.AttackParts ?? throw new InvalidDataException("The comeback is no simple attack.");
        Check();
    }

    public ServerSettingsData Settings { get; }
    internal List<Part> Comeback { get; }

    /// <summary>The cards that decks are made of, with what they ask of their player.</summary>
    public IEnumerable<(string Id, RequirementData[] Reqs)> Cards =>
        towers.Values.Where(card => !card.notPlayable).Select(card => (card.id.Value!, card.reqs))
            .Concat(spells.Values.Select(card => (card.id.Value!, card.reqs)));

    /// <summary>
    /// Throws on an unknown id, where FindMap returns null instead.
    /// </summary>
    public MapData Map(string id) => maps[id];
    internal MapData? FindMap(string id) => maps.GetValueOrDefault(id);
    internal WaveGroup[] Waves(string mapId) => waves[mapId];
    internal BuffDef Buff(string id) => buffs[id];
    /// <summary>
    /// Pawns are no cards. Towers marked notPlayable do count here, though Cards leaves them out.
    /// </summary>
    internal bool IsCard([NotNullWhen(true)] string? id) => id != null && (towers.ContainsKey(id) || spells.ContainsKey(id));

    /// <summary>Side of the footprint; 1 also for what is no tower.</summary>
    internal int SizeOf(string? card) => card != null && towers.TryGetValue(card, out var tower) ? tower.size : 1;

    internal EntityStats Stats(string id, int level)
    {
        if (statsCache.TryGetValue((id, level), out var stats)) return stats;
        // Towers come before spells and spells before pawns, so an id found in two tables takes
        // the earlier one. An id in none of them throws at the pawns, before anything is stored.
        if (towers.TryGetValue(id, out var tower)) stats = new(tower, level);
        else if (spells.TryGetValue(id, out var spell)) stats = new(spell, level);
        else stats = new(pawns[id], level);
        statsCache[(id, level)] = stats;
        return stats;
    }

    /// <summary>A card that the battle would play wrongly must not get into it.</summary>
    void Check()
    {
        foreach (var module in towers.Values.SelectMany(card => card.modules).Concat(pawns.Values.SelectMany(pawn => pawn.modules)))
        {
            if (!KnownModules.Contains(module.GetType())) throw Unknown(module);
            if (module is AttackModule attack) Check(attack.AttackParts.Concat(attack.EndSelfParts));
            if (module is TimeTriggerModule trigger) Check(trigger.Parts);
        }
        Check(spells.Values.SelectMany(spell => spell.parts));
        Check(Comeback);
        foreach (var map in maps.Values.Where(map => map.IsPvP)) CheckTurned(map);
    }

    void Check(IEnumerable<Part> parts)
    {
        foreach (var part in parts)
        {
            if (!KnownParts.Contains(part.GetType()) || part is RandomPointPart { IsSpawn: false }) throw Unknown(part);
            if (part is not BuffPart { Buffer: var buffer }) continue;
            // One of the three is enough to refuse the buffer: a Delay of 2 fails even with no
            // LifeTime and no TargetReqs.
            bool isImmediate = buffer is not ({ Delay: > 0 } or { LifeTime: > 0 } or { TargetReqs: not null });
            if (!isImmediate) throw new NotSupportedException("The battle knows only buffers that give their buffs at once.");
            // The lookup throws on an id missing from the buffs table, so a dangling reference
            // shows up at loading and not in a match.
            foreach (var buff in buffer.BuffIds.Select(Buff))
                if (buff is not (HealingBuff or SpeedBuff or DamageMultiplierBuff or FreezeBuff or BlockBuildingBuff or BlueprintBuff)) throw Unknown(buff);
        }
    }

    static NotSupportedException Unknown(object thing) => new($"The battle does not know {thing.GetType().Name}.");

    /// <summary>Each player sees himself below, so the map must be the same from both ends.</summary>
    static void CheckTurned(MapData map)
    {
        // Turf numbers count from 1, so turf 1 is TurfIds[0].
        var blocks = map.Turf.Select(turf => map.TurfIds[turf - 1].BlockTypes).ToArray();
        // The list read backwards must equal itself: A B B A passes, A B A B throws. Only block
        // types are compared, not the entities on the map.
        if (!blocks.SequenceEqual(Enumerable.Reverse(blocks))) throw new InvalidDataException($"The map {map.MapId} differs from end to end.");
    }
}
