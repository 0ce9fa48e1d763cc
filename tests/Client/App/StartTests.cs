using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Data.Profile;
using Halden.Ui.Main;
using Halden.Ui.Oops;

namespace Tests;

/// <summary>The whole game from its start, with the local server on the same clock.</summary>
public sealed class StartTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("start");

    public void Dispose() => folder.Delete(recursive: true);

    HeadlessGame Start() => new(player: new(Path.Combine(folder.FullName, "player")), server: Path.Combine(folder.FullName, "server"));

    [Fact]
    public void A_new_player_comes_to_the_menu_and_back_to_it_after_a_restart()
    {
        using (var game = Start())
        {
            game.App.Begin();
            game.Run(1);
            game.Click("neutralButton");
            game.Run(1);
            game.Click("guestLogin");
            game.Run(6);
            Assert.True(TheGame.GetClass<MainPresenter>().IsTab(MainScrollTabEnum.Home));
            Assert.True(TheGame.GetClass<DeckService>().GetActiveDeck().IsValid());
        }
        using (var game = Start())
        {
            game.App.Begin();
            game.Run(6);
            Assert.Equal(1, TheGame.GetClass<UserController>().Level);
            game.Save("menu");
        }
    }
}
