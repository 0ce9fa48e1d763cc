/*
 * Casts one spell on a battlefield without a server and reads the speed of three units, first
 * while it works and again after it has run out. The units differ from each other in owner or
 * distance, so the result shows which of them the spell picks.
 */
using Game;
using Halden.Combat.Buffs;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Cards;
using Quillfen.Stratum.Events;

namespace Tests.Combat;

public class BuffTests
{
    static readonly PlayerId me = PreparedMatch.Player, enemy = PreparedMatch.Enemy;

    [Fact]
    public void A_spell_works_on_those_that_its_buffer_names()
    {
        using var field = new ClientField();
        // The foe stands near the spell but has the other owner; the far unit has the right owner
        // but stands five cells further up. Each rules out one condition.
        IPawn friend = field.Unit("guard", new(2.5f, 4.5f), me), foe = field.Unit("guard", new(3.5f, 4.5f), enemy), far = field.Unit("guard", new(2.5f, 9.5f), me);
        string Speeds() => string.Join(' ', new[] { friend, foe, far }.Select(unit => unit.GetModuleComponent<IMovable>()!.SpeedMultiplier));

        field.Get<SpellFactory>().SpawnLocal((SpellModel)field.Get<CardService>().GetCardSync(new("wind_key"))!, new(2, 4), me, 1);
        Assert.Equal("1.5 1 1", Speeds());
        Assert.NotEmpty(friend.GetTransform()!.GetBelow<Halden.Combat.Models.Effects.HasteMark>());
        // By now the effect has ended and the multiplier must be back at 1.
        field.Run(6.1);
        Assert.Equal("1 1 1", Speeds());
    }
}
