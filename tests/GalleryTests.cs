
/*
 * Opens each exhibit of the gallery as a test case of its own, in a game with a signed-in player,
 * and checks that no window is left without an exhibit.
 */
namespace Tests;

/// <summary>Whatever the gallery shows must open and run without a failure.</summary>
public sealed class GalleryTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("gallery").FullName;

    public static TheoryData<string> Names => [.. Exhibit.All.Select(exhibit => exhibit.Name)];

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory, MemberData(nameof(Names))]
    public void Opens(string name)
    {
        using var game = SignedIn.Enter(folder, 1001);
        var exhibit = Exhibit.All.Single(exhibit => exhibit.Name == name);
        exhibit.Show(game.App);
        game.Run(exhibit.After);
        game.Look();
        // Windows that are open besides the promised ones do no harm.
        Assert.Empty(exhibit.Windows.Except(game.OpenWindows()));
    }

    [Fact]
    public void Every_window_has_an_exhibit() => Assert.Empty(Windows.All.Except(Exhibit.All.SelectMany(exhibit => exhibit.Windows)));
}
