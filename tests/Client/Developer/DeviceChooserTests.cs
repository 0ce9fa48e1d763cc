/*
 * Checks the choice of a device id that a developer gets when the game starts. The constructor
 * writes the settings that ask for the choice, and all starts of a test share that folder, so what
 * one start leaves there reaches the next. SignIn plays one start with one entry and returns the
 * player it ended up as; comparing these players shows which starts shared an id.
 */
using Engine;
using Halden.App;
using Halden.Data.Profile;
using Halden.Developer;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.Logging;

namespace Tests;

public sealed class DeviceChooserTests : IDisposable
{
    const string random = "item_0", limited = "item_1", pooled = "item_2";
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("device");

    public DeviceChooserTests() => File.WriteAllText(
        Path.Combine(folder.CreateSubdirectory("player").FullName, "settings.json"),
        """{"chooseDeviceId": true, "debugPoolDeviceId": ["bench-phone"]}""");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void Each_id_is_a_guest_of_its_own_and_the_limited_one_lasts_four_starts()
    {
        // Select hands SignIn the position as its start number and runs the starts in order.
        long[] players = [.. new[] { limited, pooled, limited, random, limited, pooled, limited, limited }.Select(SignIn)];
        // Each player is replaced by the start at which he first appeared. The limited entry gives
        // player 0 at starts 0, 2, 4 and 6; its fifth use, at 7, brings a new one.
        int[] firstStarts = [.. players.Select(player => Array.IndexOf(players, player))];
        Assert.Equal([0, 1, 0, 3, 0, 1, 0, 7], firstStarts);
    }

    [Fact]
    public void A_settings_file_alone_opens_no_chooser()
    {
        using var game = SignedIn.EnterMenu(folder);
        Assert.Empty(game.Root.GetBelow<DebugDeviceChooseView>());
        Assert.Null(TheGame.GetClass<DeviceHelper>().TestDeviceId);
    }

    long SignIn(string entry, int start)
    {
        var log = new System.Collections.Concurrent.ConcurrentQueue<string>();
        // The event is static, so Note has to be taken off again before the next start adds its
        // own.
        EngineConsole.Received += Note;
        using var game = SignedIn.Start(folder, isDeveloper: true);
        game.Click(entry);
        game.Run(1);
        // Only the first start in a folder has to answer the questions and log in as a guest.
        if (start == 0)
        {
            game.Click("neutralButton");
            game.Run(1);
            game.Click("guestLogin");
        }
        game.Run(3);
        EngineConsole.Received -= Note;
        string id = TheGame.GetClass<DeviceHelper>().TestDeviceId!;
        Assert.DoesNotContain(log, line => line.Contains(id));
        return TheGame.GetClass<UserController>().UserId.Value;

        void Note(string message, string stack, ConsoleLineKind kind) => log.Enqueue(message);
    }
}
