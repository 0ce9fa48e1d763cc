
namespace Tests;

/// <summary>Brings a headless game to where its player has been told all that he owns.</summary>
static class SignedIn
{
    /// <param name="server">The folder in which the local server keeps what players own.</param>
    public static HeadlessGame Enter(string server, long player)
    {
        var game = new HeadlessGame(server: server);
        game.Await(SamplePlayer.Enter(game.App, game.Server!, player));
        return game;
    }

    /// <summary>Lets the game run until a task ends, for at most three seconds.</summary>
    public static void Await(this HeadlessGame game, Task task)
    {
        for (int frame = 0; frame < 90 && !task.IsCompleted; frame++) game.Run();
        Assert.True(task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    public static T Await<T>(this HeadlessGame game, Task<T> task)
    {
        game.Await((Task)task);
        return task.Result;
    }
}
