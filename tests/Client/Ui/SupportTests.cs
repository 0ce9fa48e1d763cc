/*
 * Follows the support button from the menu to the address it opens. The opener is replaced by a
 * list, so the test can read the addresses in the order of the clicks.
 */
using Halden.App;

namespace Tests;

public sealed class SupportTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("support");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void Support_is_a_page_that_leads_to_the_log_unless_the_settings_name_an_address()
    {
        using var game = SignedIn.EnterMenu(folder);
        var opened = new List<Uri>();
        game.App.System.Opener = opened.Add;
        string logs = Path.Combine(folder.FullName, "server", "logs");
        WriteToUs(game);
        // The game's own server is asked for the opened address, and its page must name the log
        // folder.
        Assert.Contains(logs, game.Server!.Answer(new(HttpMethod.Get, opened.Single())).Body!.AsText());
        Assert.NotEmpty(Directory.GetFiles(logs));

        // The setting changes in the running game, so it has to be read at the click and not at
        // the start.
        game.Get<GameSettings>().mailAddress = "help@game.example";
        WriteToUs(game);
        Assert.StartsWith("mailto:help@game.example?subject=A%20question", opened[1].AbsoluteUri);
    }

    static void WriteToUs(HeadlessGame game)
    {
        game.Click("hamburgerButton");
        game.Run(.5);
        game.Click("supportButton");
        game.Run(1);
    }
}
