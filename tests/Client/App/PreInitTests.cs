/*
 * Checks that PreInit.Run repeats a step that has thrown, but only after a pause: not within 0.9
 * seconds of game time, yet within 3.9.
 */
using Halden.App;

namespace Tests;

public sealed class PreInitTests
{
    [Fact]
    public void Assets_that_fail_to_come_up_get_a_second_try()
    {
        using var game = new HeadlessGame();
        game.ExpectErrors("WaitAndRepeat started");
        int tries = 0;
        game.Fail(() => PreInit.Run(() =>
        {
            tries++;
            if (tries == 1) throw new IOException("disk not ready");
        }));
        game.Run(.9);
        Assert.Equal(1, tries);
        game.Run(3);
        Assert.Equal(2, tries);
    }
}
