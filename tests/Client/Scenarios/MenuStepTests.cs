/*
 * Writes small lessons as JSON and runs them in the menu to check the lesson runner: broken steps,
 * jumps, locks, targets and waiting for windows. Run wraps the steps in a lesson called "test",
 * starts it and returns its task while the lesson is still going on, so a test can act in between
 * and then await the end. The tests act through clicks and keys or through a SamplePupil who
 * follows the pointer. Afterwards they look for leftovers, since a step that ends or fails must
 * give the screen back.
 */
using System.Numerics;
using Engine;
using Gallery.Scenarios;
using Halden.Data;
using Halden.Data.Flags;
using Halden.Scenarios;
using Halden.Scenarios.Hand;
using Halden.Ui.Main;
using Quillfen.Stratum.Data;

namespace Tests;

/// <summary>The runner of the menu's lessons and its steps, on lessons written for the test.</summary>
public sealed class MenuStepTests : IDisposable
{
    /// <summary>
    /// Requirements for skip_reqs: they hold while the main window shows the named tab.
    /// </summary>
    const string atInventory = """[{"type": "show_main_window", "item": "inventory"}]""";
    const string atHome = """[{"type": "show_main_window", "item": "home"}]""";

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("steps");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void A_lesson_goes_on_after_broken_steps_and_jumps_only_forward()
    {
        using var game = SignedIn.EnterMenu(folder);
        // Errors that are not announced would fail the test; these three belong to the first three
        // steps of the lesson.
        game.ExpectErrors("'odd' (tutorial 'test'): Unknown type", "can't be read", "Skip step 'odd' not found");
        // The menu stands at home, so atHome holds. The unknown type and the unreadable area are
        // reported and passed over. "back" is skipped, but its goal "odd" lies behind it and is
        // not found, so the next step follows. "skipped" jumps to "landing" over "passed over",
        // and "one" is the first speech heard.
        var lesson = Run(game, $$"""
            {"id": "odd", "type": "dance"},
            {"type": "ShowHighlightArea", "highlight_area": [[1]]},
            {"type": "show_mascot_message", "item": "back", "skip_reqs": {{atHome}}, "skip_to_step": "odd"},
            {"type": "show_mascot_message", "item": "skipped", "skip_reqs": {{atHome}}, "skip_to_step": "landing"},
            {"type": "show_mascot_message", "item": "passed over"},
            {"id": "landing", "type": "show_mascot_message", "item": "one"},
            {"type": "show_mascot_message", "item": "two"}
            """);
        var pupil = new SamplePupil(game.App);
        foreach (string text in (string[])["one", "two"])
        {
            // The flag that marks the lesson as done must still be missing while any speech is
            // open.
            Assert.Equal((text, false), (pupil.Speech, game.Get<FlagsController>().HasTutorialFlag("test")));
            pupil.Click(pupil.Middle(game.See("tooltipLabel")));
            game.Run(1);
        }
        Assert.True(lesson.IsCompletedSuccessfully && game.Get<FlagsController>().HasTutorialFlag("test"));
        Assert.False(game.Get<ScenarioService>().IsSomeMetaStepActive());
    }

    [Fact]
    public void A_locked_interface_is_free_again_when_the_skip_requirements_come_true()
    {
        using var game = SignedIn.EnterMenu(folder);
        var lesson = Run(game, $$"""{"type": "lock_ui", "skip_reqs": {{atInventory}}}""");
        // The headless click throws when it cannot reach the button, which shows here that the
        // lock holds.
        Assert.Throws<Xunit.Sdk.XunitException>(() => game.Click("tab_inventory"));

        // The tab is changed by code, as no click gets through. This makes the skip requirements
        // true and ends the lesson.
        game.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Inventory, immediate: true);
        game.Await(lesson);
        game.Click("tab_home");
    }

    [Theory]
    [InlineData("hard_target", false)]
    [InlineData("soft_target", true)]
    public void A_target_is_clicked_once(string type, bool areOthersFree)
    {
        using var game = SignedIn.EnterMenu(folder);
        var pupil = new SamplePupil(game.App);
        int clicks = 0;
        game.See("tab_inventory").Get<Button>()!.Clicked += () => clicks++;
        var lesson = Run(game, $$"""{"type": "{{type}}", "target": "tab_inventory", "subtarget": "home_road"}""");
        // The arrow sits at the subtarget: "home_road" is the lesson's name for the object
        // TrophyRoadWidgetView.
        Assert.InRange(Vector2.Distance(game.See("subArrow").Rect.Position, game.See("TrophyRoadWidgetView").Rect.Position), 0, .01);

        // A click beside the target opens the shop only under soft_target; neither type takes it
        // as the end of the step.
        pupil.Click(pupil.Middle(game.See("tab_shop")));
        game.Run(1);
        Assert.Equal((areOthersFree, false), (game.Get<MainPresenter>().IsTab(MainScrollTabEnum.Shop), lesson.IsCompleted));
        pupil.Obey();
        game.Await(lesson);
        Assert.Equal(1, clicks);
        Assert.Empty(game.Root.GetBelow<PointingHand>());
        Assert.Empty(game.Root.GetBelow<Darkness>());
    }

    [Theory]
    [InlineData("hard_target")]
    [InlineData("soft_target")]
    public void A_step_whose_target_is_destroyed_fails_and_frees_the_screen(string type)
    {
        using var game = SignedIn.EnterMenu(folder);
        game.ExpectErrors("Step 'lost' failed");
        var lesson = Run(game, $$"""{"id": "lost", "type": "{{type}}", "target": "home_battle"}""");
        // "home_battle" stands for this button. Once it is gone the step could never be clicked,
        // so it must fail and let the lesson end.
        game.See("startButton").Destroy();
        game.Await(lesson);
        game.Run();
        game.Click("tab_inventory");
    }

    [Fact]
    public void A_window_is_waited_for_and_Escape_does_not_close_it_under_a_pointer()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.OpenRoad();
        var lesson = Run(game, """{"type": "wait_no_overlay", "item": "Main/MainView"}""");
        // A second lesson runs beside the first: one waits for the road window to close, the other
        // points into it.
        var pointing = Run(game, """{"type": "hard_target", "root": "pvp_road", "target": "paper", "subtarget": "paper_1"}""");
        game.PressEscape();
        Assert.False(lesson.IsCompleted || pointing.IsCompleted);

        new SamplePupil(game.App).Obey();
        game.Await(pointing);
        // The same key that did nothing under the pointer now closes the window, and with that the
        // first lesson ends.
        game.PressEscape();
        game.Await(lesson);
    }

    [Fact]
    public void A_forced_mission_starts_at_once()
    {
        using var game = SignedIn.EnterMenu(folder);
        // Nobody clicks or obeys before the first speech of the mission is heard.
        Run(game, """{"type": "start_mission", "game_mode": "pvp", "item": "energy_line", "force_start": true}""");
        game.Run(12);
        Assert.True(new SamplePupil(game.App).Hears("energy_line_1"));
    }

    /// <summary>
    /// Takes step objects separated by commas, without the brackets. The .3 seconds let the first
    /// step appear before the test looks for it.
    /// </summary>
    static Task Run(HeadlessGame game, string steps)
    {
        var data = game.Get<DataParser>().Parse<TutorialData>($$"""{"id": "test", "steps": [{{steps}}]}""")!;
        var lesson = game.Get<TutorialController>().RunTutorials([new(data)], default);
        game.Run(.3);
        return lesson;
    }
}
