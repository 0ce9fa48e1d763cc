using Engine;
using Server.Host;

namespace Game;

/// <summary>Tells the player of damaged files that were set aside: why he begins anew, and where they are kept.</summary>
public static class DamageNotice
{
    /// <summary>
    /// Tells of the local server's database. Ends when the player has read it, or at once when there is nothing to tell.
    /// </summary>
    public static async Task Show(string serverFolder, CancellationToken token)
    {
        foreach (var (file, isNewestPart) in DatabaseDamage.ReadNote(serverFolder))
            await Notice.Show(isNewestPart ? "error_journal" : "error_database", file, token);
        string note = Path.Combine(serverFolder, DatabaseDamage.Note);
        if (File.Exists(note)) File.Delete(note);
    }

    /// <summary>The same for the player's own files.</summary>
    public static async Task Show(PlayerFolder player, CancellationToken token)
    {
        if (player.SetAside.Count == 0) return;
        await Notice.Show("error_damage", string.Join('\n', player.SetAside), token);
        player.SetAside.Clear();
    }
}
