using Halden.App;
using Halden.App.States;
using Halden.Match;
using Halden.Net;
using Halden.Ui.Oops;

namespace Tests;

/// <summary>
/// Cuts the line, lets the machine sleep, which restarts the game, and kills the game or its server, at moments that a
/// seed decides.
/// </summary>
sealed class Fate
{
    const int framesASecond = 30;
    const double chanceInAFrame = 1 / 6000d, chanceAfterAClick = 1 / 25d;

    /// <summary>All that may be logged about a server that can't be reached.</summary>
    static readonly string[] lineErrors =
    [
        "Nobody is there", "authorization : NetworkError", "[ConnectionController]", "Connection error on send message",
        "The match is not running", // The card was played while the line was down, and comes after the end.
    ];

    readonly HeadlessGame game;
    readonly Random random;
    readonly Action<string> note;
    int? framesToStrike, framesOffline;
    bool mayBeFatal, wasFatal;

    public Fate(HeadlessGame game, Random random, Action<string> note)
    {
        this.game = game;
        this.random = random;
        this.note = note;
        game.BeforeFrame += Tick;
        game.BeforeClick += Aim;
    }

    public enum Mishap { Cut, Outage, Sleep, ClientKill, ServerKill, PowerCut }

    public List<Mishap> Past { get; } = [];

    /// <summary>No new mishap begins.</summary>
    public bool IsResting { get; set; }
    public bool HasStruck { get; private set; }
    public bool IsLineDown => framesOffline != null;

    /// <summary>The player has got over all mishaps: they excuse no more errors.</summary>
    public void Forget()
    {
        HasStruck = false;
        mayBeFatal = false;
        game.ExpectNoErrors();
    }

    /// <summary>The frames just after a click are those in which a command is on its way.</summary>
    void Aim(string button)
    {
        WatchFatalWindow(); // It may have covered the button in the last frame.
        if (random.NextDouble() >= chanceAfterAClick) return;
        bool isAtOnce = random.Next(2) == 0;
        framesToStrike ??= isAtOnce ? random.Next(2, 7) : random.Next(7, 3 * framesASecond);
    }

    void Tick()
    {
        if (--framesOffline == 0) MendLine();
        WatchFatalWindow();
        bool isDue = --framesToStrike == 0;
        if (isDue) framesToStrike = null;
        if (IsResting) return;
        if (isDue || random.NextDouble() < chanceInAFrame) Strike(random.GetItems(Enum.GetValues<Mishap>(), 1)[0]);
    }

    void WatchFatalWindow()
    {
        bool isFatal = game.Get<OopsPresenter>().IsShown, isNew = isFatal && !wasFatal;
        wasFatal = isFatal;
        if (!isNew) return;
        Assert.True(mayBeFatal, "The fatal window has opened without need.");
        throw new Interruption();
    }

    void Strike(Mishap mishap)
    {
        note($"  {mishap}!");
        Past.Add(mishap);
        HasStruck = true;
        // On his way home after a mishap the player gives up what he had begun, and may try to pay for it again.
        game.ExpectErrors("Spin cancelled!", "authorization : Canceled", "Failed to purchase 'hard_handful'", "DuplicateTransaction");
        switch (mishap)
        {
            case Mishap.Cut:
                CutLine(random.Next(1, framesASecond));
                if (!BaseInitState.Synced) ExpectFatalWindow(); // A start asks for its files three times, one right after the other.
                return;
            case Mishap.Outage:
                CutLine(random.Next(2, 20) * framesASecond);
                ExpectFatalWindow();
                return;
            case Mishap.ServerKill:
                KillServer();
                ExpectFatalWindow();
                // The new server knows no sign-in of the old one, also when the player is linking an account or the game is starting.
                game.ExpectErrors(
                    "Unable to get products from kinlay data", "The link is not confirmed: Nobody is signed in",
                    "Error while requesting auth: The code is wrong, spent or too old");
                return;
            case Mishap.Sleep:
                // A match does not outlive a sleep, and neither does a connection that was lost before.
                if (TheGame.TryGetClass<GameController>() is { IsGameRunning: true } || !game.Get<QvServerFacade>().IsMainConnected) ExpectFatalWindow();
                // The opponent and the match come when the search has been left already. A sign-in's code lives for a minute.
                game.ExpectErrors(
                    "Unhandled message: xclient.find.enemy", "Unhandled message: xclient.match.create",
                    "Error while requesting auth: The code is wrong, spent or too old");
                game.Sleep(TimeSpan.FromSeconds(random.Next(11, 120)));
                break;
            case Mishap.ClientKill:
                game.KillClient();
                break;
            case Mishap.PowerCut:
                KillServer();
                game.KillClient();
                break;
        }
        throw new Interruption();
    }

    void ExpectFatalWindow()
    {
        mayBeFatal = true;
        game.ExpectErrors(lineErrors);
        game.ExpectBrokenStart();
    }

    void CutLine(int frames)
    {
        game.ExpectErrors(lineErrors);
        game.IsOffline = true;
        framesOffline = frames;
    }

    void MendLine()
    {
        game.IsOffline = false;
        framesOffline = null;
    }

    void KillServer()
    {
        game.KillServer();
        MendLine();
    }
}
