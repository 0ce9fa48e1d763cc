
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

    /// <summary>Starts the game as its player does, who has played before or signs in as a new guest.</summary>
    /// <param name="folder">Keeps the player's files and the server's; without one they go with the game.</param>
    public static HeadlessGame Start(DirectoryInfo? folder = null, bool hasLessons = false, bool isDeveloper = false, int seed = 1)
    {
        var home = folder ?? Directory.CreateTempSubdirectory("game");
        string player = Path.Combine(home.FullName, "player"), server = Path.Combine(home.FullName, "server");
        var game = new HeadlessGame(player: new(player), server: server, seed: seed);
        if (folder == null) game.OwnFolder = home;
        game.HasLessons = hasLessons;
        if (isDeveloper) game.Develop();
        game.App.Begin();
        game.Run(1);
        return game;
    }

    /// <summary>A new guest stands in the menu.</summary>
    public static HeadlessGame EnterMenu(DirectoryInfo? folder = null, bool hasLessons = false, bool isDeveloper = false)
    {
        var game = Start(folder, hasLessons, isDeveloper);
        game.Click("neutralButton");
        game.Run(1);
        game.Click("guestLogin");
        game.Run(5);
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
