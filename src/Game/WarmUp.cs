using Engine;
using Halden.Common;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;

namespace Game;

/// <summary>
/// Does on other threads what is slow the first time, so that it is ready when the start needs it. Meanwhile the game
/// opens its window, and the server its database.
/// </summary>
static class WarmUp
{
    public static void ForGame()
    {
        Background.Run(() =>
        {
            LoadTypes(); // Sprites and templates are searched for in the assemblies that this loads.
            Sprites.Find("art/icon");
            Template.Exists("scenes/mainmenu");
        });
        Background.Run(() => Assets.Font("Roboto-Black"));
        Background.Run(() => _ = ServiceAddress.Hosts);
        Background.Run(() => _ = KinlaySettings.Config);
    }

    public static void ForServer()
    {
        Background.Run(LoadTypes);
        Background.Run(() => _ = KinlaySettings.Config);
    }

    static void LoadTypes() => Helper.GetTypes<object>();
}
