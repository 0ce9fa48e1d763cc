/*
 * Sends commands from clients to Sums, a small component on the server, and checks commits,
 * refusals, repeated transactions and pushes. The methods of Sums marked with Answers take the
 * commands and push OnSum back; the clients hear it through handlers or waits on QvCommandServer.
 * Replies arrive while the game runs, so the tests send first, call Run and then await. Later
 * tests damage a batch on its way, give two classes one wire name, and hand an error straight to a
 * client.
 */
using Halden.Net;
using Halden.Ui.Oops;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Server.Host;

namespace Tests;

public class CommandTests
{
    [CommandData(BackEnum.Game, "xserver.test.add")]
    sealed class Add : IData
    {
        [DataName("number")] public int number;
    }

    [CommandData(BackEnum.Guilds, "xserver.test.ask")]
    sealed class Ask : IData;

    [CommandData("xclient.test.sum")]
    sealed class OnSum : IData
    {
        [DataName("sum")] public int sum;
    }

    /// <summary>
    /// Keeps one sum for all clients, which is how the second client can ask for what the first has
    /// added.
    /// </summary>
    sealed class Sums(Clients clients)
    {
        int sum;

        [Answers]
        void Add(Client client, Add command)
        {
            // Sends before it refuses, so that a refused command leaves a push behind which the
            // rollback must drop.
            client.Send(new OnSum { sum = sum + command.number });
            if (command.number < 0) throw new Refusal("Only upwards");
            sum += command.number;
        }

        [Answers]
        void Ask(Ask _)
        {
            foreach (var client in clients.All) client.Send(new OnSum { sum = sum });
        }
    }

    [Fact]
    public async Task Commands_are_committed_or_rolled_back_and_pushes_reach_their_handlers()
    {
        using var game = new Joined(typeof(Sums));
        var client = game.Connect(1);
        QvCommandServer first = client.Get<QvCommandServer>(), second = game.Connect(2).Get<QvCommandServer>();
        var sums = new List<int>();
        var errors = new List<OnErrorMessageCommand>();
        first.RegisterHandler<OnSum>(command => sums.Add(command.sum));
        first.RegisterHandler<OnErrorMessageCommand>(errors.Add);

        var added = first.SendCommandWithTransaction(new Add { number = 3 }, default);
        var refused = first.SendCommandWithTransaction(new Add { number = -1 }, default);
        Assert.True(await first.SendCommandAndForget(new Add { number = 4 }));
        game.Run(.1);
        Assert.True(await added);
        Assert.False(await refused);
        // The refused -1 had pushed 2, from 3 - 1. It must not arrive, and the sum goes on from 3
        // to 7.
        Assert.Equal([3, 7], sums);
        Assert.Equal((2u, "Only upwards"), (errors[0].transactionId, errors[0].message));

        first.TryGetBackId(BackEnum.Game, out string? back);
        // Repeats transaction 1 by hand. The server must not carry it out again: no push follows,
        // and the sum asked for below is still 7.
        client.Get<QvServerFacade>().Send(new() { destBackId = back, cmd_id = "xserver.test.add", transaction_id = 1, args = new JObject { ["number"] = 3 } });
        game.Run(.1);
        Assert.Equal(2, sums.Count);

        // Ask pushes to all clients, so the second gets its answer and the handler of the first
        // hears 7 as well.
        var answer = second.SendCommandAndWait<Ask, OnSum>(default);
        game.Run(.1);
        Assert.Equal(7, (await answer)!.sum);
        Assert.Equal([3, 7, 7], sums);
    }

    [Fact]
    public async Task A_batch_loses_nothing_to_an_empty_entry_or_one_without_arguments()
    {
        using var game = new Joined(typeof(Sums));
        game.Between = sockets => new Tap(sockets, static _ => { }, Riddle);
        var commands = game.Connect(1).Get<QvCommandServer>();
        var sum = commands.WaitCommand<OnSum>(default);
        var added = commands.SendCommandWithTransaction(new Add { number = 3 }, default);
        game.Run(.1);
        Assert.True(sum.IsCompleted && added.IsCompleted);
        Assert.Equal((3, true), ((await sum)!.sum, await added));

        static byte[] Riddle(byte[] package)
        {
            int batch = package.AsSpan().IndexOf("[{"u8);
            // Replaces the opening bracket of the batch by one with a null and an entry without
            // arguments, then continues with the real entries. Packages without "[{" pass
            // unchanged.
            return batch < 0 ? package : [.. package[..batch], .. """[null, {"cmd_id": "xclient.test.sum"}, """u8, .. package[(batch + 1)..]];
        }
    }

    [CommandData("xclient.test.sum")]
    sealed class OnOtherSum;

    [Fact]
    public void Two_classes_with_one_wire_name_are_refused() =>
        Assert.Throws<InvalidOperationException>(() => QvCommandServer.ByWireName([typeof(OnSum), typeof(Add), typeof(OnOtherSum)]));

    /// <summary>
    /// Covers the two conditions one by one: an error that is not fatal, a fatal one that belongs
    /// to transaction 5, and a fatal one with transaction 0, which alone shows the Oops screen.
    /// </summary>
    [Theory]
    [InlineData(false, 0, false)]
    [InlineData(true, 5, false)]
    [InlineData(true, 0, true)]
    public void Only_a_fatal_error_outside_of_a_transaction_ends_the_session(bool fatal, uint transaction, bool ends)
    {
        var folder = Directory.CreateTempSubdirectory();
        using (var game = SignedIn.Enter(folder.FullName, 1001))
        {
            game.ExpectErrors("Out of order");
            var error = new OnErrorMessageCommand { message = "Out of order", type = "test", fatal = fatal };
            // Hands the message to the client's receiving method directly, so the server takes no
            // part in it.
            game.App.Scope.Get<QvCommandServer>().OnReceivedMessageFromServer(new()
            {
                cmd_id = "xclient.error",
                transaction_id = transaction,
                args = new DataParser().SerializeToJObject(error),
            });
            game.Run(1);
            Assert.Equal(ends, game.App.Scope.Get<OopsPresenter>().IsShown);
        }
        folder.Delete(true);
    }
}
