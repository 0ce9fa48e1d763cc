/*
 * Checks how HeadlessGame treats logged errors: an undeclared one makes the next Run or Dispose
 * throw FailException, while a declared one, a warning, or one logged on another thread passes.
 */
using Quillfen.Stratum.Logging;
using Xunit.Sdk;

namespace Tests;

public class HeadlessGameTests
{
    [Fact]
    public void An_error_fails_the_test_unless_it_is_declared_or_comes_from_another_game()
    {
        // Held without using, because the last step asserts that Dispose itself throws.
        var game = new HeadlessGame();
        game.ExpectErrors("cheese");
        EngineConsole.LogError("The cheese is gone");
        EngineConsole.LogWarning("The cat sleeps");
        var neighbour = new Thread(() => EngineConsole.LogError("The dog barks"));
        neighbour.Start();
        neighbour.Join();
        game.Run();

        EngineLogger.LogError("The mouse is back");
        Assert.Contains("The mouse is back", Assert.Throws<FailException>(() => game.Run()).Message);

        EngineConsole.LogError("After the last frame");
        Assert.Throws<FailException>(game.Dispose);
    }

    [Fact]
    public void A_test_that_fails_shows_its_own_reason_and_not_what_the_closing_brings()
    {
        static void Fail()
        {
            // Dispose runs while the exception below unwinds; if it threw for the logged error,
            // that would replace the real reason.
            using var game = new HeadlessGame();
            EngineConsole.LogError("The cat sits on the keyboard");
            throw new InvalidDataException("The cheese was green");
        }
        Assert.Throws<InvalidDataException>(Fail);
    }
}
