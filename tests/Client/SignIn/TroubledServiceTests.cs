/*
 * Checks that a player gets into the game despite a troubled account service or a full disk. Each
 * test starts a signed-out game, sets its trouble, clicks neutralButton to let the sign-in begin,
 * then removes the trouble and goes on as a guest. Link.Trouble answers the requests it wants to
 * spoil and returns null for those that should reach the server.
 */
using Engine;
using Halden.App;
using Halden.Ui.Main;
using Halden.Ui.Oops;
using Quillfen.Network.Http;

namespace Tests;

/// <summary>What a player sees of a troubled account service.</summary>
public sealed class TroubledServiceTests : IDisposable
{
    /// <summary>
    /// Console errors that the spoiled sign-ins may cause, shared by the tests here.
    /// </summary>
    static readonly string[] signInErrors =
        ["Error while requesting auth", "Authentication failed", "Authentication exception", "Connect to kinlay failed"];

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("trouble");

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// The main window can be shown beneath the fatal one, so both are checked.
    /// </summary>
    static bool IsInMenu => TheGame.GetClass<MainPresenter>().IsShown && !TheGame.GetClass<OopsPresenter>().IsShown;

    [Theory]
    [InlineData(0, "")]
    [InlineData(503, "")]
    [InlineData(200, "")]
    [InlineData(200, "<html><body>Log in to the hotel's network</body></html>")]
    [InlineData(200, """{"dev": false, "social": {"auth": {"sid": "5f""")]
    [InlineData(200, """{"dev": false, "social": {"auth": {"sid": "5f"}}}""")]
    [InlineData(200, """{"error": {"code": 17, "msg": "No such project"}}""")]
    [InlineData(200, """{"error": {"code": 1107, "msg": "-", "data": [{"code": "maintenance", "msg": "Back at noon"}]}}""")]
    [InlineData(200, """{"error": {"code": 1107, "msg": "-", "data": [{"code": "gdpr_removal"}]}}""")]
    public void Three_attempts_lead_to_the_fatal_window_and_its_button_into_the_game(int status, string body)
    {
        using var game = SignedIn.Start(folder);
        game.ExpectErrors(signInErrors);
        // Only sign-ins are spoiled. Several cases carry status 200 with an empty, foreign,
        // cut-off or incomplete body, so the status alone must not count as success.
        game.Link.Trouble = request => IsSignIn(request) ? new(request, status, HttpBody.Text(body)) : null;
        game.Click("neutralButton");
        game.Run(5);
        Assert.Equal("Connection lost", game.See("titleLabel").Get<Text>()!.Value);
        // Exactly three attempts: fewer would give up too early, more would keep the player
        // waiting.
        Assert.Equal(3, game.Link.Calls.Count(IsSignIn));

        game.Link.Trouble = null;
        game.Click("restartButton");
        game.Run(1);
        game.Click("guestLogin");
        game.Run(5);
        Assert.True(IsInMenu);
    }

    [Fact]
    public void A_service_that_answers_late_or_at_the_third_attempt_is_waited_for()
    {
        using var game = SignedIn.Start(folder);
        game.ExpectErrors(signInErrors);
        int failures = 2;
        game.Link.Delay = TimeSpan.FromSeconds(8);
        // The countdown stands behind the path check, so other requests do not use it up. It goes
        // 2, 1, 0: two sign-ins fail and the third passes.
        game.Link.Trouble = request => IsSignIn(request) && failures-- > 0 ? new(request, 503) : null;
        game.Click("neutralButton");
        // Three answers of 8 seconds each take 24 seconds, which fits into these 30.
        game.Run(30);
        game.Link.Delay = TimeSpan.FromMilliseconds(1);
        game.Click("guestLogin");
        game.Run(10);
        Assert.True(IsInMenu);
    }

    [Fact]
    public void When_the_service_asks_for_consent_the_player_is_asked_again()
    {
        using var game = SignedIn.Start(folder);
        game.ExpectErrors(signInErrors);
        const string consentNeeded = """{"error": {"code": 1107, "msg": "-", "data": [{"code": "gdpr_required"}]}}""";
        game.Link.Trouble = request => IsSignIn(request) ? new(request, 200, HttpBody.Text(consentNeeded)) : null;
        game.Click("neutralButton");
        game.Run(2);
        // Lifted before the second click, so that the repeated consent leads to a sign-in that
        // succeeds.
        game.Link.Trouble = null;
        game.Click("neutralButton");
        game.Run(1);
        game.Click("guestLogin");
        game.Run(5);
        Assert.True(IsInMenu);
    }

    [Fact]
    public void Without_room_on_the_disk_the_player_is_told_so_and_gets_in_once_there_is_some()
    {
        // A folder stands in the way of the file that keeps the guest's identity.
        string device = Directory.CreateDirectory(Path.Combine(folder.FullName, "player", "device")).FullName;
        using var game = SignedIn.Start(folder);
        game.ExpectErrors(signInErrors);
        game.Click("neutralButton");
        game.Run(5);
        Assert.Equal("No room to save", game.See("titleLabel").Get<Text>()!.Value);

        // This deletes an empty directory only, so it also fails if something was written inside.
        Directory.Delete(device);
        game.Click("restartButton");
        game.Run(1);
        game.Click("guestLogin");
        game.Run(5);
        // File.Exists is false for a directory, so this shows that the identity was really written
        // once the path was free.
        Assert.True(IsInMenu && File.Exists(device));
    }

    static bool IsSignIn(HttpRequest request) => request.Uri.AbsolutePath == "/v3/auth";
}
