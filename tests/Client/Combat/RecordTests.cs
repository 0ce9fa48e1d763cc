using Halden.Combat.Buffs;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Halden.Data.Cards;
using Halden.Data.Settings;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Tests;

public class RecordTests
{
    static readonly DataParser Parser = new();

    [Theory]
    [InlineData("7", "7 7 7 7")]
    [InlineData("[10, 20, 30]", "10 20 30 30")]
    [InlineData("""{"1": 10, "3": 30}""", "10 20 30 30")]
    [InlineData("""{"2": 20, "4": 40, "x": 1, "3": null}""", "0 20 30 40")]
    [InlineData("""{"0": 5}""", "0 0 0 0")]
    public void Values_grow_with_the_level(string json, string expected)
    {
        var value = Parser.Parse<LevelData>(json)!;
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, 4).Select(value.GetValue)));

        var copy = value.Copy();
        copy.Override(3);
        Assert.Equal(3, copy.GetValue(1));
        Assert.NotEqual(3, value.GetValue(1));
    }

    [Theory]
    [InlineData(480, 480)]
    [InlineData(0, 360)]
    [InlineData(-1, 360)]
    public void Energy_always_moves(int speed, int expected) =>
        Assert.Equal(expected, Parser.Parse<ServerSettingsData>($$"""{"speed_of_energy": {{speed}}}""")!.speedOfEnergy);

    [Fact]
    public void A_tower_reads_its_modules_parts_and_buffs()
    {
        var json = JObject.Parse("""
            {"modules": [
              {"type": "VictimModule", "max_health": [400, 400, 450], "priority": 2},
              {"type": "Nonsense"},
              {"type": "AttackModule", "attack_radius": 18, "speed": 273,
               "available_targets": "Tower|Nexus", "available_targets_move_type": "Ground", "parts": [
                {"type": "ProjectilePart", "speed": 3600, "scale": [2, 2, 2]},
                {"type": "DamagePart", "damage": 19},
                {"type": "BuffPart", "buffer": {"available_players": "Player", "buff_type": "Target", "buff_defs": ["chill"], "cooldown": 0, "size": {"x": 3}}}
              ]}
            ]}
            """);
        var modules = Parser.ParseListWithType<IModule>(json, "modules");

        Assert.Equal(2, modules.Count);
        Assert.Equal((450, 2), (((VictimModule)modules[0]).GetMaxHealth(5), ((VictimModule)modules[0]).Priority));
        var attack = (AttackModule)modules[1];
        Assert.Equal((18, 273, 0.8f), (attack.AttackRadius, attack.BaseSpeed, attack.ResetTargetStopTime));
        Assert.Equal((TargetTypeEnum.Tower | TargetTypeEnum.Nexus, MoveTypeEnum.Ground), (attack.AvailableTargets, attack.AvailableTargetsMoveType));
        Assert.Equal([19], attack.GetDamage(3));
        Assert.Empty(attack.EndSelfParts);
        var buffer = ((BuffPart)attack.AttackParts[2]).Buffer;
        Assert.Equal(
            (AllyEnum.Player, BufferTypeEnum.Target, "chill", 0, 3),
            (buffer.AvailablePlayers, buffer.Type, buffer.BuffIds[0], buffer.Cooldown, buffer.Width));
    }

    [Fact]
    public void A_map_names_its_tiles_and_entities()
    {
        var map = Parser.Parse<MapData>("""
            {"map_id": "brook", "size": [2, 1, 0], "turf": [1, 0], "entities": [0, 1],
             "turf_ids": [{"id": "bridge", "block_types": "Ground|Underground"}],
             "entity_ids": [{"id": "nexus|4", "faction": 2, "is_nexus": true, "order": 10}]}
            """)!;

        Assert.Equal(MoveTypeEnum.Ground | MoveTypeEnum.Underground, map.TurfIds[0].BlockTypes);
        Assert.Equal(("nexus", 4, FactionEnum.Enemy), (map.EntityIds[0].Id.Value, map.EntityIds[0].Id.Level, map.EntityIds[0].Faction));
        Assert.True(map.FactionReverse["2"]);
        Assert.Null(map.Camps);
    }
}
