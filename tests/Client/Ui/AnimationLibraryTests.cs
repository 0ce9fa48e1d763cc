/*
 * Checks the named motions that AnimationHelper builds for a component, by running a headless game
 * for fixed times and comparing the state before, during and after. A tween comes back paused and
 * moves once IsPaused is cleared, which Play does in one step. Show pins the parts at (30, 70),
 * the place from which the expected ends are reckoned.
 */
using System.Numerics;
using Engine;
using Halden.Ui.AnimationLibrary;
using Halden.Ui.Components;
using Halden.Ui.Kit;

namespace Tests;

public sealed class AnimationLibraryTests
{
    [Theory]
    [InlineData("punch", "<30, 70> <1, 1> 0"), InlineData("knock", "<30, 70> <1, 1> 0"), InlineData("pop_in", "<30, 70> <1, 1> 0")]
    [InlineData("slide_in", "<0, 0> <3, 3> 0"), InlineData("fly_in", "<0, 0> <3, 3> 0"), InlineData("fly_away", "<400, 500> <3, 3> 0")]
    [InlineData("tilt", "<30, 70> <3, 3> 0")]
    public void A_motion_waits_to_be_played_and_ends_where_its_record_says(string name, string end)
    {
        using var game = new HeadlessGame(install: _ => { });
        var image = Show(game, new Image());
        image.Rect.Scale = new(3);
        var tween = AnimationHelper.GetCustomAnimation(image, name)!;
        string start = State();
        game.Run(.2);
        Assert.Equal(start, State());
        tween.IsPaused = false;
        game.Run(.2);
        // At this moment the motion must be under way, so neither the start nor the end may match.
        // A tween that jumps straight to its end fails here.
        Assert.DoesNotContain(State(), new[] { start, end });
        game.Run(2);
        Assert.Equal(end, State());

        // Adding zero turns a rounded -0 into 0, which would otherwise print as "-0" and break the
        // text comparison.
        string State() => $"{Vector2.Round(image.Rect.AnchoredPosition) + Vector2.Zero:0} {image.Rect.Scale:0.##} {image.Rect.Rotation:0}";
    }

    [Fact]
    public void Looks_change_on_the_component_that_has_them_and_on_no_other()
    {
        using var game = new HeadlessGame(install: _ => { });
        var image = Show(game, new Image());
        // The result is null for an unknown name and also for a known one whose component is
        // missing: blink works below once a Group has been added.
        foreach (string name in new[] { "blink", "type", "light", "unknown" }) Assert.Null(AnimationHelper.GetCustomAnimation(image, name));
        var group = image.Object.Add(new Group { Alpha = .6f });
        var sliced = Show(game, new PxSlicedFilledImage { material = Group.Grey });
        Play(image, "blink");
        Play(image, "redden");
        Play(sliced, "light");
        game.Run(.4);
        Assert.Equal(.1, group.Alpha, .02);
        Assert.NotNull(sliced.material);
        game.Run(1);
        // Blinking returns to the group's own alpha of .6, not to 1, and the grey material is gone
        // only at the end, since it was still set at .4 seconds.
        Assert.Equal((.6f, Colors.Enemy, null), (group.Alpha, image.Color, sliced.material));
    }

    [Fact]
    public void Items_fall_out_of_their_own_place_in_nine_ways()
    {
        using var game = new HeadlessGame(install: _ => { });
        var items = Enumerable.Range(0, 10).Select(_ => Show(game, new Image())).ToList();
        items.ForEach(item => Play(item, "fall_out"));
        game.Run();
        Assert.All(items, item => Assert.InRange(Vector2.Distance(item.Rect.AnchoredPosition, new(30, 70)), 0, 5));
        game.Run(1);
        var ends = items.Select(item => Vector2.Round(item.Rect.AnchoredPosition)).ToList();
        // Nine different ends among ten items, with the last equal to the first, mean that the
        // directions repeat from the tenth item on.
        Assert.Equal((9, ends[0]), (ends.Distinct().Count(), ends[9]));
        Assert.Contains(new(150, 70), ends);
    }

    [Fact]
    public void A_label_is_typed_at_every_play_and_rests_while_it_is_hidden()
    {
        using var game = new HeadlessGame(install: _ => { });
        const string text = "Letter by letter";
        var label = Show(game, new Text(text, new("Roboto-Bold", 40, Colors.Cream)));
        var player = label.Object.Add(new GUIPlayAnimationOneShot("type", label) { autoPlay = true });
        game.Run(1);
        Assert.Equal(text, label.Value);

        player.Play();
        game.Run(.4);
        label.Object.Active = false;
        game.Run(1);
        // The text has 16 letters and spaces. Had typing gone on during the hidden second, all 16
        // would be there; a length of 4 to 12 shows that it stopped midway.
        Assert.InRange(label.Value.Length, 4, 12);
        label.Object.Active = true;
        game.Run(.5);
        Assert.Equal(text, label.Value);
    }

    static T Show<T>(HeadlessGame game, T part) where T : Component
    {
        game.App.Screen.With(part.Pin(.5f, .5f, 30, 70));
        return part;
    }

    static void Play(Component target, string name) => AnimationHelper.GetCustomAnimation(target, name)!.IsPaused = false;
}
