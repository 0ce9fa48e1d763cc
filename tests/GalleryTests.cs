using Gallery;

namespace Tests;

/// <summary>Whatever the gallery shows must open and run without a failure.</summary>
public class GalleryTests
{
    public static TheoryData<string> Names => [.. Exhibit.All.Select(exhibit => exhibit.Name)];

    [Theory, MemberData(nameof(Names))]
    public void Opens(string name)
    {
        using var game = new HeadlessGame(270, 480);
        var exhibit = Exhibit.All.Single(exhibit => exhibit.Name == name);
        exhibit.Show(game.App);
        game.Run(exhibit.After);
        game.Look();
    }
}
