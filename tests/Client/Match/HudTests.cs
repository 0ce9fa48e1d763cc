/*
 * Checks the displays around the field: mana, clock, score and the pointers to waves out of sight.
 * The first two tests set a value in the running match of a MatchHand, let the game run and read
 * the scene. The last one puts WavePointers into the scene of a ClientField by hand and triggers
 * the event to which they answer.
 */
using System.Numerics;
using Engine;
using Game.Scenes;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Data;
using Halden.Match;
using Halden.Match.Hud;
using Halden.Match.Input;
using Halden.Pve.Waves;
using Quillfen.Stratum.Events;

namespace Tests;

public class HudTests
{
    [Fact]
    public void Mana_is_counted_and_the_chosen_card_marks_its_price()
    {
        using var hand = new MatchHand();
        MatchHand.Get<ManaController>().SetManaAmount(hand.Player, 4);
        hand.Game.Run(.4);
        Assert.Equal("4", hand.Game.See("manaCurrentValue/number").Get<Text>()!.Value);
        var colors = Enumerable.Range(1, 9).Select(number => hand.Game.See($"separator_{number}/image").Get<Image>()!.Color).ToArray();
        // Groups come in the order in which their colours first appear. With 4 mana, separators 1
        // to 3 share one colour, the fourth has its own, and 5 to 9 share a third.
        Assert.Equal([3, 1, 5], colors.GroupBy(color => color).Select(group => group.Count()));

        int slot = hand.Find(CardTypeEnum.Tower);
        hand.Deck.SelectSlot(hand.Player, slot);
        hand.Game.Run(.1);
        var price = hand.Game.See("cardSelector").Rect;
        // The bar stands for 10 mana, so a card that costs 3 would mark .3 of its width.
        Assert.Equal(hand.Held(slot).RequiredMana / 10f, price.Size.X / price.Object.Parent!.Rect.Size.X, .001f);
    }

    [Fact]
    public void The_clock_shows_what_is_left_and_a_broken_nexus_the_score()
    {
        using var hand = new MatchHand();
        MatchHand.Get<GameController>().ForceSetMatchTime(125.7f);
        hand.Game.Run();
        // 125.7 is two minutes and 5.7 seconds, and the fraction is cut off, not rounded.
        Assert.Equal("02:05", Assert.Single(hand.Game.Root.GetBelow<GameTimerLabel>()).Object.Find("label")!.Get<Text>()!.Value);

        var enemy = MatchHand.Get<EntityService>().GetNexus(MatchHand.Get<GameService>().EnemyId)!.GetModuleComponent<IVictim>()!;
        enemy.Health = enemy.MaxHealth / 2;
        hand.Game.Run(3);
        Assert.Equal(1 + 3 + 1, CountFlags()); // Their ground, three places, one that is filled.
        hand.Game.Run(3);
        // The score is shown for a while only: it is there after 3 and gone after 6.
        Assert.Equal(0, CountFlags());

        int CountFlags() => hand.Game.Root.GetBelow<ScoreFlagsView>().Sum(view => view.Object.GetBelow<Image>().Count());
    }

    [Fact]
    public void A_wave_outside_of_the_picture_is_pointed_at_and_a_tap_shows_it()
    {
        using var field = new ClientField();
        var camera = field.Get<World>().MainCamera!.Object.Get<CombatCamera>()!;
        var pointers = new WavePointers().Fill(100);
        pointers.Object.Scope = field.Scope;
        field.Game.Root.Add(pointers.Object);
        IPawn[] wave = [field.Unit("guard", new(2.5f, 2.5f), PreparedMatch.Enemy), field.Unit("guard", new(1.5f, 2.5f), PreparedMatch.Enemy)];
        field.Get<EventDispatcher>().Trigger(new OnWaveCreated(wave));
        field.Run(.1);
        // Inactive ones are searched as well, so no pointer may even have been made for a wave in
        // view.
        Assert.Empty(pointers.Object.GetBelow<WavePointer>(inactive: true));

        camera.Position = new(40, 40);
        field.Get<EventDispatcher>().Trigger(new OnWaveCreated(wave));
        field.Run(.1);
        Assert.Equal("2", field.Game.See("countLabel").Get<Text>()!.Value);
        // The wave lies 37.5 or more back on both axes, so the arrow points along the diagonal.
        // The angle is read as negative, about -225, and 360 brings it to 135, give or take 20.
        Assert.Equal(135, field.Game.See("arrowRect").Rect.Rotation + 360, 20f);
        field.Game.Click("button");
        field.Run(.1);
        // The tap brings the camera to the first unit of the wave, not to the middle between the
        // two.
        Assert.Equal(new Vector2(2.5f, 2.5f), camera.Position);
        Assert.Empty(pointers.Object.GetBelow<WavePointer>());
    }
}
