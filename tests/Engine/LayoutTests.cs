/*
 * Checks how stacks share out their room and how a rectangle keeps its look when it is moved or
 * gets another parent. Each test puts its elements on the screen of a HeadlessGame, which runs no
 * frames here. Changes to sizes or activity are therefore applied by calling LayoutNow before the
 * results are read.
 */
using System.Numerics;
using Engine;

namespace Tests;

public class LayoutTests
{
    static Image Box(float width, float height) => new Image().Size(width, height);

    [Fact]
    public void A_row_shares_its_room()
    {
        using var game = new HeadlessGame();
        Image solid = Box(100, 40), one = new Image().Grow(), three = new Image().Grow(3), hidden = Box(500, 500), free = Box(30, 30).Pin(1, 1);
        var row = new Stack(false) { Spacing = 10, Padding = new(20, 5, 20, 5) }.With(solid, hidden, one, three, free).Size(560, 100).Pin(.5f, .5f);
        hidden.Object.Active = false;
        game.App.Screen.With(row);
        row.Rect.LayoutNow();
        // Inactive and pinned parts take no room. Of 560, the padding takes 40, two gaps 20 and
        // the solid box 100; the remaining 400 are shared 1 to 3, which gives 100 and 300.
        Assert.Equal([100, 100, 300], new[] { solid, one, three }.Select(part => part.Rect.Size.X));
        Assert.Equal([20, 130, 240], new[] { solid, one, three }.Select(part => part.Rect.Lower.X));
        // Across the row the box keeps its own height, while the growing parts fill 100 less the
        // padding of 5 on both sides.
        Assert.Equal((40, 90), (solid.Rect.Size.Y, one.Rect.Size.Y));
        Assert.Equal(row.Rect.Corner(2), free.Rect.Position);

        one.Rect.Pivot = new(0, 1);
        row.Rect.LayoutNow();
        // The layout places edges and not pivots, so another pivot leaves the part where it was.
        Assert.Equal(130, one.Rect.Lower.X);

        // Too little room: what has a least size keeps it, the others yield.
        solid.Rect.Minimum = new(60);
        one.Object.Active = three.Object.Active = false;
        // Padding leaves 50 of these 90, less than the least size of 60, which wins.
        row.Width(90);
        row.Rect.LayoutNow();
        Assert.Equal(60, solid.Rect.Size.X);
    }

    [Fact]
    public void Content_gets_its_height_at_the_width_that_it_has()
    {
        using var game = new HeadlessGame();
        var text = new Text("Every word of this sentence needs its own room", new("Roboto-Bold", 40, default)) { Wraps = true };
        var column = new Stack(true) { Padding = 10 }.With(text, Box(50, 50)).Pin(.5f, .5f);
        game.App.Screen.With(column);
        float High(float width)
        {
            column.Width(width);
            column.Rect.LayoutNow();
            return column.Rect.Size.Y;
        }

        float low = High(2000);
        // Padding and box make 70, and one line of text at size 40 makes the rest.
        Assert.InRange(low, 110, 140);
        Assert.InRange(High(300), low + 150, 1000);
        text.Value = "";
        column.Rect.LayoutNow();
        Assert.InRange(column.Rect.Size.Y, 70, low);
    }

    [Fact]
    public void A_mirrored_picture_stays_so_when_it_moves()
    {
        using var game = new HeadlessGame();
        var picture = Box(100, 50).Pin(.5f, .5f);
        game.App.Screen.With(new Stack(false).With(picture).Pin(.5f, .5f, 200));
        picture.Rect.Scale = new(-1, 1);
        picture.Rect.Rotation = 30;
        var place = game.Root.Rect.Position;
        picture.Rect.Position = place;
        // The same look could be had with a scale of (1, -1) and a rotation of 210, so the numbers
        // themselves are compared.
        Assert.Equal((new Vector2(-1, 1), 30), (picture.Rect.Scale, picture.Rect.Rotation));
        // The stack stands 200 to the right of the centre, so the picture is now 200 to the left
        // of its anchor.
        Assert.Equal(-200, picture.Rect.AnchoredPosition.X, 2);
        // Under another parent the local values are calculated anew, hence the small tolerances
        // below.
        picture.Object.MoveTo(game.Root, keepPlace: true);
        var scaleAndRotation = new Vector3(picture.Rect.Scale, picture.Rect.Rotation);
        var error = Vector3.Abs(scaleAndRotation - new Vector3(-1, 1, 30));
        Assert.True(error.X + error.Y + error.Z < .01f, $"Scale and rotation are {scaleAndRotation}");
        Assert.True(Vector2.Distance(place, picture.Rect.Position) < .001f);
    }
}
