using Halden.App;
using Halden.App.States;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Match;
using Halden.Net;
using Halden.Ui.Main;
using Halden.Ui.Oops;

namespace Tests;

/// <summary>From "Battle" into a match and back, with the local server on the same clock.</summary>
public sealed class MatchFlowTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("match");

    public void Dispose() => folder.Delete(recursive: true);

    HeadlessGame Start()
    {
        var game = new HeadlessGame(player: new(Path.Combine(folder.FullName, "player")), server: Path.Combine(folder.FullName, "server"));
        game.App.Begin();
        game.Run(1);
        return game;
    }

    HeadlessGame EnterMenu()
    {
        var game = Start();
        game.Click("neutralButton");
        game.Run(1);
        game.Click("guestLogin");
        game.Run(5);
        Assert.True(IsInMenu());
        return game;
    }

    static bool IsInMenu() => TheGame.GetClass<MainPresenter>().IsTab(MainScrollTabEnum.Home) && TheGame.GetClass<QvServerFacade>().IsMainConnected;

    [Fact]
    public void A_match_leads_from_the_menu_to_its_results_and_back()
    {
        using var game = EnterMenu();
        game.Click("startButton");
        game.Run(10);
        Assert.True(TheGame.GetClass<GameService>().IsValidGame);
        game.Run(200);
        game.Click("leaveGameButton");
        game.Run(3);
        Assert.True(IsInMenu());
    }
}
