/*
 * Checks what the client reports about where an installation came from, and when.
 * PracticeAttribution supplies the campaign, referrer and identifiers, the server's Attribution
 * tells which partner it stored, and the shared log of PracticePlayers shows how often a report
 * was sent. The report has to wait for the login and the sync.
 */
using Halden.App;
using Halden.App.States;
using Halden.Services.Attribution;
using Server.Accounts;
using static Tests.PracticePlayers;

namespace Tests;

public sealed class AttributionTests : IDisposable
{
    readonly PracticePlayers players = new();

    public void Dispose() => players.Dispose();

    /// <summary>
    /// A campaign is cut at its bracket, which leaves the space in "spring "; without one the
    /// referrer's campaign value counts, and without either the partner is "unknown".
    /// </summary>
    [Theory]
    [InlineData("Organic", null, null, "Organic")]
    [InlineData("ads", "spring (campaign_id)", null, "spring ")]
    [InlineData("ads", null, "source=x&campaign=autumn", "autumn")]
    [InlineData("ads", null, "source=x", "unknown")]
    [InlineData("ads", null, null, "unknown")]
    public void The_server_hears_the_partner_once_and_the_log_no_identifier(string network, string? campaign, string? referrer, string partner)
    {
        using var game = players.Start("one", _ =>
        {
            var package = TheGame.GetClass<PracticeAttribution>();
            package.Attribution = new(campaign, network);
            package.Referrer = new(referrer);
            package.AdvertisingId = package.DeviceId = package.Idfa = "private-number";
        });
        Assert.DoesNotContain(players.Log, IsSending);
        Choose(game, "guestLogin");
        Assert.Equal(partner, game.Server!.Get<Attribution>().PartnerOf(Connect.UserId));

        // The restart signs the same player in again, and the log must still hold a single report.
        TheGame.GetClass<GlobalStateController>().Restart();
        game.Run(4);
        Assert.Single(players.Log, IsSending);
        Assert.DoesNotContain(players.Log, line => line.Contains("private-number"));
    }

    [Fact]
    public void Nothing_is_sent_before_the_player_is_synced()
    {
        using var game = players.Start("one");
        game.Click("neutralButton");
        game.Run(1);
        game.Click("guestLogin");
        // Steps frame by frame, 300 at most, so that a report sent even one frame before Synced is
        // caught.
        for (int frame = 0; frame < 300 && !BaseInitState.Synced; frame++)
        {
            Assert.DoesNotContain(players.Log, IsSending);
            game.Run();
        }
        game.Run(1);
        Assert.Single(players.Log, IsSending);
    }

    static bool IsSending(string line) => line.Contains("AdjustController send command");
}
