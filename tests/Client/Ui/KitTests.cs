/*
 * Drives the kit's controls with simulated clicks, drags and raw pointer events, and checks what
 * they report and how they look afterwards. Each test puts its controls on the screen and runs the
 * game before the first input, so that they have a place to be hit. Names given with Named are the
 * addresses by which clicks and drags find their target.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Tests;

public class KitTests
{
    [Fact]
    public void Controls_answer_the_player_and_tell_of_it()
    {
        using var game = new HeadlessGame();
        var log = new List<string>();
        var slider = new Slider { Value = .2f }.Width(600).Named("slider");
        var toggle = new Toggle().Named("toggle");
        var tabs = new Tabs("Duels", "Survival").Width(600).Named("tabs");
        var dropdown = new Dropdown { Options = ["First", "Second"] }.Width(600).Named("dropdown");
        slider.Changed += value => log.Add($"slider {value:0.0}");
        toggle.Changed += isOn => log.Add($"toggle {isOn}");
        tabs.Changed += index => log.Add($"tab {index}");
        dropdown.Changed += index => log.Add($"option {index}");
        game.App.Screen.With(Column(40, slider, Row(0, toggle), tabs, dropdown).Pin(.5f, .5f));
        game.Run();

        game.Click("slider");
        // Setting the value from code raises no Changed: the expected log holds 0.5 from the click
        // in the middle and no 0.9.
        slider.Value = .9f;
        game.Click("toggle");
        game.Click("Survival");
        // The second click hits the tab that is already chosen and must add nothing to the log.
        game.Click("Survival");
        game.Click("dropdown/face");
        game.Click("option_1");
        Assert.Equal(["slider 0.5", "toggle True", "tab 1", "option 1"], log);
        // Opens the options again, so that a press in the corner, outside the dropdown, can close
        // them without a choice. The list of options is the one ScrollView here, hence the search
        // for that type.
        game.Click("dropdown/face");
        game.App.Pointers.Down(Pointer.Mouse, new(5, 5));
        game.App.Pointers.Up(Pointer.Mouse, new(5, 5));
        game.Run();
        Assert.Empty(game.Root.GetBelow<ScrollView>());
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(60, false, false)]
    [InlineData(0, true, false)]
    public void A_press_at_the_edge_of_a_button_counts_unless_the_pointer_leaves_or_the_button_goes(float away, bool hides, bool counts)
    {
        using var game = new HeadlessGame();
        bool isClicked = false;
        var button = new KitButton(Tone.Blue, "OK").Size(600, 120).Pin(.5f, .5f);
        button.Clicked += () => isClicked = true;
        game.App.Screen.With(button);
        game.Run();

        // The button is 600 wide, so its left edge is at -300 and this point lies 10 units inside
        // it.
        var edge = game.App.Screen.ToPixels(button.Rect.ToWorld(new(-290, 0)));
        game.App.Pointers.Down(Pointer.Mouse, edge);
        // Switching the button off between press and release must cost it the click, even though
        // the pointer never moves.
        button.Object.Active = !hides;
        game.Run(.2);
        game.App.Pointers.Up(Pointer.Mouse, edge with { X = edge.X - away });
        Assert.Equal(counts, isClicked);
    }

    [Fact]
    public void A_scroll_bar_shows_and_moves_its_list()
    {
        using var game = new HeadlessGame();
        var rows = Column(0);
        // Twenty rows of 100 make 2000 units in a list 1000 high, so half of it is out of sight.
        for (int i = 0; i < 20; i++) rows.With(Row(0).Height(100).Named($"row{i}"));
        var list = new ScrollView(rows);
        var bar = new ScrollBar(list).Named("bar");
        game.App.Screen.With(Row(0, list.Grow(), bar).Size(500, 1000).Pin(.5f, .5f));
        game.Run(.1);
        // A normalized position of 1 is the top of the list and 0 is the bottom.
        Assert.Equal(1, list.NormalizedPosition.Y);
        // The handle is half as long as the track of 1000, which leaves it 500 to travel, so 250
        // down gives .5. The next drag asks for more than the remaining 250 and has to stop at 0.
        game.Drag("bar", 0, -250);
        game.Run(.1);
        Assert.Equal(.5f, list.NormalizedPosition.Y, 2);
        game.Drag("bar", 0, -600);
        Assert.Equal(0, list.NormalizedPosition.Y, 2);
        // Five rows of 100 are left, which fit into 1000, so the bar must shrink to nothing.
        for (int i = 5; i < 20; i++) rows.Object.Find($"row{i}")!.Destroy();
        game.Run(.5);
        Assert.Equal(0, bar.Rect.Scale.X);
    }
}
