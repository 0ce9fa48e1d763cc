namespace Tests;

/// <summary>Closing the game ends whatever it waits for, and that is no error: the harness would fail for one.</summary>
public sealed class QuitTests
{
    [Theory]
    [InlineData("neutralButton")]
    [InlineData("guestLogin", "neutralButton")]
    [InlineData("PracticeAccountView", "neutralButton", "googleLogin")]
    public void The_player_may_close_the_game_in_place_of_signing_in(string question, params string[] answers)
    {
        using var game = SignedIn.Start();
        foreach (string answer in answers)
        {
            game.Click(answer);
            game.Run(1);
        }
        Assert.True(game.Has(question));
        game.App.System.Quit();
    }

    [Fact]
    public void The_player_may_close_the_game_before_the_server_has_taken_up_his_search()
    {
        using var game = SignedIn.EnterMenu();
        game.IsServerAsleep = true;
        game.Click("startButton");
        game.Run(1);
        Assert.True(game.Has("FindMatchView"));
        game.App.System.Quit();
    }
}
