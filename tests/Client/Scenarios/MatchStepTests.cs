/*
 * Runs single scenario steps by key and JSON data inside a running match and checks what they do
 * to input, camera, clock and cards. Most tests start from InFreePlay, where the mission's own
 * script is over, so that only the step under test directs the player. Run hands back a task that
 * completes when the step lets the script go on; its result may be a step that stays in force
 * until End is called. Game time passes only through Game.Run and Game.Await, so a step that needs
 * frames gets nowhere between them.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Match;
using Halden.Match.Bubbles;
using Halden.Match.Hand;
using Halden.Scenarios.Missions;
using Halden.Scenarios.Steps;
using Halden.Ui.Kit;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Logging;

namespace Tests;

/// <summary>The steps of a match that the lessons of today use little or not at all.</summary>
public sealed class MatchStepTests
{
    [Fact]
    public void A_strict_card_pointer_without_a_card_allows_the_card_of_its_slot()
    {
        using var he = InFreePlay();
        var hand = he.Game.Root.GetBelow<GameCardsViewController>().Single().Cards;
        he.Game.Run(8);
        var step = Run("WaitCardPointer", """{"hand_pos": 1, "card_pointer_mode": "AllStrict"}""");
        // The validator is asked about each card without a cell. hand_pos counts from 0, so 1
        // allows the second card.
        bool[] allowed = [.. hand.Select(view => Get<GameController>().GetInputValidator()!(he.Game.Self(), view.CurrentCard, null))];
        Assert.Equal([false, true, false, false], allowed);

        he.Pupil.Drag(he.Pupil.Middle(hand[1].Object), Pixel(new(4, 5)));
        he.Game.Await(step);
        he.AssertIsFree();
    }

    [Theory]
    [InlineData("AllFree", true)]
    [InlineData("CardFreePosStrict", false)]
    public void A_map_pointer_that_leaves_the_card_free_ends_with_another_one(string mode, bool isCellFree)
    {
        using var he = InFreePlay();
        var hand = he.Game.Root.GetBelow<GameCardsViewController>().Single().Cards;
        he.Game.Run(8);
        // The step names the card in slot 0, while the test plays the one in slot 1: in both modes
        // the card is only a suggestion.
        var step = Run("MapPointer", $$"""{"card_name": "{{hand[0].CurrentCard!.Id}}", "mode": "{{mode}}", "coord": [4, 5]}""");
        var (other, validator) = (hand[1].CurrentCard!, Get<GameController>().GetInputValidator());
        // No validator means that everything is allowed. Cell (6, 5) is not the wanted (4, 5), so
        // only the mode with a strict position refuses it.
        Assert.Equal(isCellFree, validator?.Invoke(he.Game.Self(), other, new(6, 5)) ?? true);
        Assert.Empty(he.Game.Root.GetBelow<Darkness>());
        Assert.False(step.IsCompleted);

        he.Pupil.Drag(he.Pupil.Middle(hand[1].Object), Pixel(new(4, 5)));
        he.Game.Await(step);
        Assert.Equal(other.Id.Value, he.Match!.Battle.Field.TowerAt(new(4, 5))!.Stats.Id);
        he.AssertIsFree();
    }

    [Fact]
    public void A_target_in_a_match_takes_only_its_own_click()
    {
        using var he = InFreePlay();
        var step = Run("ShowTarget", """{"item": "mana", "highlight_type": "circle", "hide_subeffect": true}""");
        he.Game.Run(.1);
        Assert.False(he.Game.Has("subArrow"));
        // A click on the map is not a click on the mana target and must leave the step open.
        he.Pupil.Click(Pixel(new(5, 8)));
        he.Game.Run(.1);
        Assert.False(step.IsCompleted);

        he.Pupil.Obey();
        he.Game.Await(step);
        he.AssertIsFree();
    }

    [Fact]
    public void Steps_wait_for_the_introduction_unless_the_server_skips_it()
    {
        using var he = new Newcomer();
        // The match has only just begun, so the introduction is still running when the first step
        // is sent.
        he.FollowUntil(() => he.Match is { Battle.Now: > .2 });
        void Send(string step, string data)
        {
            // Sent from the server's seat to the client, the way a mission's script reaches it,
            // and not through Run, which would go past the waiting.
            he.Match!.Seats[0].Client!.Send(new OnMissionCommand { command = step, payload = JObject.Parse(data) });
            he.Game.Run(.2);
        }
        List<string> log = [];
        void Hear(string text, string stackTrace, ConsoleLineKind kind) => log.Add(text);
        EngineConsole.Received += Hear;
        Send("LogToConsole", """{"msg": "early"}""");
        // Noted before the skip, because the log keeps growing: the same line must be missing here
        // and present afterwards.
        bool hasRunEarly = log.Contains("[STEP] early");
        Send("SkipMatchPreview", "{}");
        // The event belongs to the type and outlives the game, so the handler is taken off before
        // the asserts, which may throw.
        EngineConsole.Received -= Hear;

        Assert.Equal((false, true), (hasRunEarly, log.Contains("[STEP] early")));
        he.FollowUntil("first_battle_5");
    }

    [Fact]
    public void A_cell_mark_follows_the_camera_until_it_is_ended()
    {
        using var he = InFreePlay();
        // Without a card to play the step completes at once, but its mark stays until End.
        var mark = he.Game.Await(Run("MapPointer", """{"coord": [3, 7]}"""))!;
        he.Game.Await(Run("MoveCameraToNexus"));
        he.Game.Run();
        Assert.InRange(Vector2.Distance(Pixel(new(5, 1)), he.Game.App.Screen.Pixels / 2), 0, 1);
        // Pixel uses the camera as it stands now, so a mark that kept its old place on the screen
        // would fail here.
        Assert.InRange(Vector2.Distance(Pixel(new(3, 7)), he.Pupil.MarkedCell!.Value), 0, 1);

        mark.End();
        he.Game.Run();
        he.AssertIsFree();
    }

    [Fact]
    public void Overlapping_pauses_end_with_the_last_one_and_the_iris_moves_meanwhile()
    {
        using var he = InFreePlay();
        var first = he.Game.Await(Run("Pause"))!;
        var second = he.Game.Await(Run("ServerPause"))!;
        first.End();
        // Ending the same pause twice must count once. With a plain counter, two pauses less two
        // ends would give 0 and release the game while the second pause still holds.
        first.End();
        Assert.Equal((0, true), (Get<Clock>().Scale, Get<GameController>().IsTimerPause));

        Run("ToggleTransition", """{"is_on": true}""");
        // The clock's scale is 0 here, so the transition has to run on unscaled time to finish
        // within 1.1 seconds.
        he.Game.Run(1.1);
        Assert.Equal(Colors.Outline, he.Game.Colour("cards/1"));
        Run("ToggleTransition", """{"is_on": false}""");
        he.Game.Run(1.1);

        second.End();
        Assert.False(Get<GameController>().IsTimerPause);
        he.AssertIsFree();
    }

    [Fact]
    public void Immediate_steps_change_the_match_and_bad_ones_say_why_not()
    {
        using var he = InFreePlay();
        var player = he.Game.Self();
        var nexus = Get<EntityService>().GetNexus(player)!;
        var mana = nexus.GetModuleComponent<ManaModule>()!;
        string Held(int slot) => $"{Get<GameDeckController>().PeekFromHand(player, false, slot)!.Id}";
        (string Key, string Data, Func<bool> IsDone)[] steps =
        [
            ("SetDeck", """{"deck": ["mage", "cannon", "relay", "archer", "bolt"]}""", () => Held(0) == "mage"),
            ("ReplaceHandCard", """{"card_name": "fireball", "slot": 1}""", () => Held(3) == "fireball"),
            ("SetManaCooldown", $$"""{"tower_uid": {{nexus.EntityId}}, "cooldown": 9}""", () => mana.Cooldown == 9),
            ("ToggleGameTimerUI", """{"value": false}""", () => !he.Game.Has("timerContainer/plate")),
            ("ToggleGameTimerUI", """{"value": true}""", () => he.Game.Has("timerContainer/plate")),
            ("ToggleMana", """{"is_on": false}""", () => !he.Game.Has("manaBarContainer")),
            ("ToggleRating", """{"value": true}""", () => !Get<GameService>().CurrentGame!.HasRating),
        ];
        // The order matters: the timer can only be shown again after the step before has hidden
        // it.
        foreach (var (key, data, isDone) in steps)
        {
            // The state must not hold beforehand, or a step that does nothing would pass.
            Assert.False(isDone(), key);
            he.Game.Await(Run(key, data));
            he.Game.Run(.1);
            Assert.True(isDone(), key);
        }

        (string Key, string Data, string Error)[] faults =
        [
            ("ReplaceHandCard", """{"card_name": "ghost"}""", "Card 'ghost' not found"),
            ("SetManaCooldown", """{"tower_uid": 7}""", "Can't find entity 7"),
            ("ActivateModule", $$"""{"entity_id": {{nexus.EntityId}}, "module": "SpawnModule"}""", "hasn't module 'SpawnModule'"),
            ("HighlightBubble", """{"cell": [0, 4]}""", "No entity in (0, 4)"),
            ("Dance", "{}", "Unknown type"),
        ];
        foreach (var (key, data, error) in faults)
        {
            // The step is not awaited: its error comes out in the next frame, where the headless
            // game turns it into a failed assertion.
            Run(key, data);
            Assert.Contains(error, Assert.Throws<Xunit.Sdk.FailException>(() => he.Game.Run()).Message);
        }
    }

    [Fact]
    public void A_module_that_is_switched_off_rests_until_it_is_switched_on()
    {
        using var he = InFreePlay();
        var nexus = Get<EntityService>().GetNexus(he.Game.Self())!;
        var mana = nexus.GetModuleComponent<ManaModule>()!;
        string module = $$"""{"entity_id": {{nexus.EntityId}}, "module": "ManaModule"}""";
        int before = mana.GetRemain();

        Run("DeactivateModule", module);
        he.Game.Run(4);
        Assert.Equal(before, mana.GetRemain());
        Run("ActivateModule", module);
        // Switching on a module that is already on must do no harm.
        Run("ActivateModule", module);
        he.Game.Run(4);
        Assert.NotEqual(before, mana.GetRemain());
    }

    [Fact]
    public void The_bubble_of_a_spring_gets_a_hole_that_ends_with_its_target()
    {
        using var survivor = new SurvivalPlayer();
        survivor.Start();
        var bubble = survivor.Game.Root.GetBelow<DrelictBubble>().First();
        // The cell is taken from the bubble's own entity, so the test does not depend on where the
        // map places it.
        var cell = Map.WorldToCell(bubble.CurrentEntity!.Position);
        Run("HighlightBubble", $$"""{"cell": [{{cell.X}}, {{cell.Y}}]}""");
        Assert.Single(survivor.Game.Root.GetBelow<Darkness>());

        // The step is never ended by hand; the hole must go within a frame once its bubble is
        // destroyed.
        Get<BubbleFactory>().Destroy(bubble);
        survivor.Game.Run();
        Assert.Empty(survivor.Game.Root.GetBelow<Darkness>());
    }

    /// <summary>
    /// Follows the first mission until its script is over but the match still runs. The extra half
    /// second lets the last step clear away what it showed.
    /// </summary>
    static Newcomer InFreePlay()
    {
        var he = new Newcomer();
        he.FollowUntil(() => he.IsScriptOver);
        he.Game.Run(.5);
        return he;
    }

    static T Get<T>() where T : class => TheGame.GetClass<T>();
    static Vector2 Pixel(MapCell cell) => Get<World>().MainCamera!.ToPixels(Map.CellToWorld(cell, 0));
    /// <summary>
    /// Starts a step as a script would, with empty data by default. The caller runs the game's
    /// frames, or awaits the task through the game, to get it done.
    /// </summary>
    static Task<IScenarioStep?> Run(string key, string data = "{}") => Get<MissionController>().Run(key, JObject.Parse(data), default);
}
