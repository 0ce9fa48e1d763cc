/*
 * Checks that light tasks keep their results apart when several run at once and in turn, and that
 * a forgotten task still reports its failure. Tasks are started with Forget, and nothing moves
 * them past a timed wait until the game runs.
 */
using Engine;

namespace Tests;

public class LightTaskTests
{
    [Fact]
    public void Tasks_that_use_each_others_objects_again_keep_their_own_results()
    {
        using var game = new HeadlessGame();
        var done = new List<int>();
        async LightTask<int> Count(int number, double seconds)
        {
            // Waiting twice suspends each count twice, so that the three overlap and end in the
            // order 3, 2, 1, after about 0, .2 and .6 seconds.
            await Wait.Lightly(seconds, default);
            await Wait.Lightly(seconds, default);
            return number;
        }
        async LightTask<bool> Note(int number, double seconds)
        {
            done.Add(await Count(number, seconds));
            return true;
        }

        // The second round starts when the first has ended, so objects left over from it can be
        // used again; a mix-up would show as a wrong number.
        for (int round = 0; round < 2; round++)
        {
            Note(1, .3).Forget();
            Note(2, .1).Forget();
            Note(3, 0).Forget();
            game.Run(1);
        }
        Assert.Equal([3, 2, 1, 3, 2, 1], done);
    }

    [Fact]
    public void A_forgotten_failure_is_reported_and_a_cancellation_is_not()
    {
        using var game = new HeadlessGame();
        using var cancelled = new CancellationTokenSource();
        var reported = new List<string>();
        game.App.Loop.Failed = error => reported.Add(error.Message);
        static async LightTask<bool> Fail(string message, double seconds, CancellationToken token)
        {
            await Wait.Lightly(seconds, token);
            throw new InvalidOperationException(message);
        }

        Fail("at once", 0, default).Forget();
        Fail("later", .1, default).Forget();
        Fail("never", .1, cancelled.Token).Forget();
        // The token is cancelled while the third task waits, so its wait ends in a cancellation
        // and its own exception is not thrown.
        cancelled.Cancel();
        game.Run(1);
        Assert.Equal(["at once", "later"], reported);
    }
}
