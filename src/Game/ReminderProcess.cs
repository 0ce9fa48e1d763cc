using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine;
using Halden.Services.Reminders;

namespace Game;

/// <summary>The program without a window, which delivers the reminders that a game has left. The next start of the game takes them away.</summary>
static class ReminderProcess
{
    static readonly TimeSpan pause = TimeSpan.FromSeconds(2);

    public static Action<string, string>? FindNotifier() => DesktopNotifier.Find("Brindle", Assets.PathOf("art/icon.png"));

    public static void StartIfNeeded(PlayerFolder player)
    {
        if (new DesktopNotifications(player, notifier: null).Scheduled.Count == 0) return;
        // With the game's own streams it would keep whoever reads those waiting for days.
        var start = OwnProgram.Beside("--remind", "--data", player.Folder);
        start.RedirectStandardInput = start.RedirectStandardOutput = start.RedirectStandardError = true;
        Process.Start(start)?.Dispose();
    }

    public static async Task Run(PlayerFolder player)
    {
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, signal => signal.Cancel = true);
        using var timer = new PeriodicTimer(pause);
        await using var turn = await TakeTurn(player, timer);
        if (turn == null) return;
        var notifications = new DesktopNotifications(player, FindNotifier());
        while (true)
        {
            notifications.Deliver(TimeProvider.System.GetUtcNow());
            if (notifications.Scheduled.Count == 0) return;
            await timer.WaitForNextTickAsync();
        }
    }

    /// <summary>Null while another process waits for this player. That one may be about to end, so it is tried again.</summary>
    static async Task<FileStream?> TakeTurn(PlayerFolder player, PeriodicTimer timer)
    {
        for (int attempt = 0; attempt < 3; attempt++)
        {
            try
            {
                return File.Open(player.PathOf("reminders.lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                await timer.WaitForNextTickAsync();
            }
        }
        return null;
    }
}
