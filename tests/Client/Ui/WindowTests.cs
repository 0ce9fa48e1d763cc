using Halden.App;
using Halden.Common;
using Halden.Data;
using Halden.Match;
using Halden.Progression.Profile;
using Halden.Progression.Rating;
using Halden.Progression.TrophyRoad;
using Halden.Shops.BankShop;
using Halden.Shops.Exchanger;
using Halden.Shops.SlotMachine;
using Halden.Ui;

namespace Tests;

public sealed class WindowTests : IDisposable
{
    readonly DirectoryInfo server = Directory.CreateTempSubdirectory("server");

    public void Dispose() => server.Delete(recursive: true);

    /// <summary>Its key names a template, and that makes the view which the presenter expects.</summary>
    [Fact]
    public void Every_window_loads_and_closes()
    {
        using var game = SignedIn.Enter(server.FullName, 1001);
        game.Get<GameService>().SetGameMode(GameModeEnum.Practice); // The results choose their view by it.
        game.App.Scenes.Replace("game"); // The windows of a battle exist only there.
        foreach (var type in Helper.GetTypes<IPresenter>())
        {
            var presenter = (IPresenter)TheGame.gameContainer!.Get(type);
            Assert.True(game.Await(presenter.LoadWindow(default)), type.Name);
            game.Run();
            presenter.CloseWindow();
        }
    }
}
