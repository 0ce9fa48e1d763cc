using System.Numerics;
using Engine;
using Halden.App.States;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Ui.Hint;
using Halden.Ui.Main;
using Server.Host;
using Server.Matches;
using Server.Players;

namespace Tests;

/// <summary>What the players of all features see and do.</summary>
static class Playing
{
    /// <summary>The buttons that lead on through rewards, from the uppermost window down.</summary>
    public static readonly string[] RewardButtons =
    [
        "TopLeagueChangeEventPopupView/confirmButton",
        "resultsContainer/confirmButton", "OpenChestRewardPopupView", "RewardsView/confirmButton",
    ];

    public static T Get<T>(this HeadlessGame game) where T : class => game.App.Scope.Get<T>();

    public static PlayerId Self(this HeadlessGame game) => game.Get<UserController>().UserId;
    public static PlayerStore Players(this HeadlessGame game) => game.Server!.Get<PlayerStore>();

    /// <summary>The server's side of the player's running match.</summary>
    public static Match? Match(this HeadlessGame game) => game.Server!.Get<Matches>().Of(game.Self());

    public static void OnServer<T>(this HeadlessGame game, Action<T> change) where T : notnull =>
        game.Server!.Get<Turns>().Run(() => change(game.Server.Get<T>()));

    public static bool Has(this HeadlessGame game, string path) => game.Root.Find(path) is { IsLive: true };
    public static string Read(this HeadlessGame game, string path) => game.See(path).GetBelow<Text>().First().Value;
    public static string Hint(this HeadlessGame game) => game.Read(nameof(HintView));

    public static void Press(this HeadlessGame game, EditCommand key)
    {
        game.Get<Keyboard>().Edit(key);
        game.Run(.5);
    }

    public static void PressEscape(this HeadlessGame game) => game.Press(EditCommand.Escape);

    /// <summary>Into the field that has the focus, with Enter.</summary>
    public static void Type(this HeadlessGame game, string text)
    {
        game.Get<Keyboard>().Type(text);
        game.Press(EditCommand.Enter);
    }

    /// <summary>The pointer goes down at one pixel and up at another, a few frames later.</summary>
    public static void Drag(this HeadlessGame game, Vector2 from, Vector2 to, bool release = true)
    {
        const int steps = 5;
        game.App.Pointers.Down(Pointer.Mouse, from);
        for (int step = 1; step <= steps; step++)
        {
            game.Run();
            game.App.Pointers.Move(Pointer.Mouse, Vector2.Lerp(from, to, step / (float)steps));
        }
        game.Run();
        if (release) game.App.Pointers.Up(Pointer.Mouse, to);
    }

    /// <summary>For at most the time of the longest match.</summary>
    public static void RunUntil(this HeadlessGame game, Func<bool> isReached)
    {
        const int longestMatch = 330 * 30;
        for (int frame = 0; frame < longestMatch && !isReached(); frame++) game.Run();
        Assert.True(isReached());
    }

    /// <summary>Clicks through the reward window, its chests and the popup of the top leagues.</summary>
    public static void TakeAllRewards(this HeadlessGame game)
    {
        for (int clicks = 0; clicks < 200; clicks++)
        {
            game.Run(1);
            if (RewardButtons.FirstOrDefault(game.Has) is not { } button) return;
            game.Click(button);
        }
        Assert.Fail("The rewards never end.");
    }

    /// <summary>The machine sleeps, with the game and its server.</summary>
    public static void Sleep(this HeadlessGame game, TimeSpan time)
    {
        game.Pass(time);
        game.App.System.WakeUp(time);
    }

    /// <summary>The client begins anew in the same process, and comes to the menu.</summary>
    public static void Restart(this HeadlessGame game)
    {
        game.Get<GlobalStateController>().Restart();
        game.Run(5);
        Assert.True(game.Get<MainPresenter>().IsShown);
    }

    /// <summary>Ends client and server without a word, and starts both again.</summary>
    public static void KillBoth(this HeadlessGame game)
    {
        game.KillServer();
        game.KillClient();
        game.Run(6);
    }
}
