using Engine;
using Server.Ports;

namespace Game;

/// <summary>Tells the player, once for each address, that another user of this machine keeps what he wins and buys there.</summary>
static class SharedServerNotice
{
    const string key = "knownSharedServer";

    public static async Task Show(ServerProcess server, Preferences preferences, CancellationToken token)
    {
        if (preferences.GetText(key) == $"{server.Uri}" || !await server.IsAnothers()) return;
        await Notice.Show("shared_server", $"{server.Uri.Port}", token);
        preferences.Set(key, $"{server.Uri}");
    }
}
