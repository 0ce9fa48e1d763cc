using System.Text;
using Engine;
using Halden.App.States;
using Halden.Cards.Rewards;
using Halden.Match.Commands;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Tests;

/// <summary>A player without a battlefield: he looks for matches, connects to them and writes down what he hears.</summary>
class MatchPlayer
{
    readonly Scope client;
    readonly Action<double> run;

    public MatchPlayer(Joined game, long id) : this(game.Connect(id), id, game.Run) { }

    /// <param name="run">Lets time pass for everybody.</param>
    public MatchPlayer(Scope client, long id, Action<double> run)
    {
        (this.client, Id, this.run) = (client, id, run);
        Hear<OnFindEnemyCommand>();
        Hear<OnMatchCreatedCommand>();
        Hear<OnFindMatchCanceled>();
        Hear<OnPracticeStartCommand>();
        Hear<OnSyncPvpCommand>();
        Hear<OnResumePvPMatchCommand>();
        Hear<OnMatchStartCommand>();
        Hear<OnServerReadyCommand>();
        Hear<OnUpdateRandomPoolCommand>();
        Hear<OnEntityCreatedCommand>();
        Hear<OnChangeManaCommand>();
        Hear<OnOpponentChangeZombieStateCommand>();
        Hear<OnApplyRewardCommand>();
        Hear<OnMatchFinishCommand>();
        Hear<OnMatchDestroyCommand>();
        HearMore();
        Send(new StartGameCommand());
        run(.2);
    }

    public long Id { get; }
    public QvCommandServer Commands => client.Get<QvCommandServer>();
    public List<IData> Heard { get; } = [];

    public T Last<T>() => Heard.OfType<T>().Last();

    public void Send(IData command)
    {
        Commands.SendCommandAndForget(command);
        run(.1);
    }

    /// <summary>Searches for a match and goes to its field, but does not tell that he is ready.</summary>
    public void Find()
    {
        Assert.True(Ask(new StartFindMatchCommand { usedDeck = "0" }));
    }

    public void Follow()
    {
        Send(new StartMatchCommand { key = Last<OnFindEnemyCommand>().data.key });
        var match = Last<OnMatchCreatedCommand>().data;
        Connect(match.backend, match.matchKey);
    }

    public void Connect(OnMatchCreatedCommand.Backend backend, string key)
    {
        Commands.AddBackName(backend.id);
        var connecting = client.Get<QvServerFacade>().ConnectToCombat(backend.host, backend.id, Convert.ToBase64String(Encoding.UTF8.GetBytes($"{Id}~{key}")));
        run(.5);
        Assert.True(connecting.IsCompleted);
        Assert.Null(connecting.Result);
    }

    public void GetReady(string key) => Send(new ClientReadyCommand { matchKey = key });

    public void GiveUp() => client.Get<QvServerFacade>().DisconnectFromCombat();

    public void Quit() => client.Get<QvServerFacade>().DisconnectFromMain();

    /// <summary>Loses the socket, as a killed game does. The server waits for another one.</summary>
    public void Vanish() => client.Get<QvServerFacade>().ForceReconnect();

    /// <summary>Resumes the connection that <see cref="Vanish"/> has lost.</summary>
    public void Return()
    {
        var resuming = client.Get<QvServerFacade>().ReconnectMain();
        run(.5);
        Assert.True(resuming is { IsCompleted: true, Result: true });
    }

    /// <summary>Whether the server commits it.</summary>
    public bool Ask(IData command)
    {
        var asking = Commands.SendCommandWithTransaction(command, default);
        run(.2);
        Assert.True(asking.IsCompleted);
        return asking.Result;
    }

    /// <summary>Runs before he signs in.</summary>
    protected virtual void HearMore() { }

    protected void Hear<T>() where T : class, IData => Commands.RegisterHandler<T>(Heard.Add);
}
