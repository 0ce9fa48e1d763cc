using System.Net.NetworkInformation;
using System.Text;
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Data.Decks;
using Halden.Match.Commands;
using Halden.Net;
using Halden.Ui.Oops;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Starts;

/// <summary>A way into a match: it finds out which one, tells the match service, and ends when the battle begins.</summary>
public abstract class BaseStartMatchState : FlowState
{
    static readonly TimeSpan longestPing = TimeSpan.FromSeconds(5);

    [ZInject] protected readonly Clock clock = null!;
    [ZInject] protected readonly QvCommandServer commandServer = null!;
    [ZInject] protected readonly EventDispatcher eventDispatcher = null!;
    [ZInject] protected readonly GameService gameService = null!;
    [ZInject] protected readonly CommandErrorHandler errors = null!;
    [ZInject] protected readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly ServerQuestions questions = null!;

    protected override string Area => GetType().FullName!;

    public override void Enter(State? prevState, object[] args)
    {
        commandServer.RegisterHandler<OnFindMatchCanceled>(OnFindMatchCanceled);
        commandServer.RegisterHandler<OnMatchFinishCommand>(OnMatchFinish);
        commandServer.RegisterHandler<OnMatchDestroyCommand>(OnMatchDestroy);
        commandServer.RegisterHandler<OnPveMatchDestroyCommand>(OnPveMatchDestroy);
        eventDispatcher.Subscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Subscribe<OnFinishedMatchClosed>(OnFinishedMatchClosed);
        base.Enter(prevState, args);
    }

    public override void Exit(State? nextState, object[] args)
    {
        base.Exit(nextState, args);
        commandServer.UnregisterHandler<OnFindMatchCanceled>(OnFindMatchCanceled);
        commandServer.UnregisterHandler<OnMatchFinishCommand>(OnMatchFinish);
        commandServer.UnregisterHandler<OnMatchDestroyCommand>(OnMatchDestroy);
        commandServer.UnregisterHandler<OnPveMatchDestroyCommand>(OnPveMatchDestroy);
        eventDispatcher.Unsubscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Unsubscribe<OnFinishedMatchClosed>(OnFinishedMatchClosed);
    }

    /// <summary>The server gives the match up.</summary>
    protected virtual void OnFindMatchCanceled()
    {
        DropMatch();
        oopsPresenter.TryShowWindow(OopsReasonEnum.Default, "Match abort", "match_abort", Area, default).Forget();
    }

    protected void DropMatch()
    {
        EngineConsole.Log("Time out");
        gameService.SetMatchMakingInfo(null);
        eventDispatcher.Trigger<OnGameTimeOut>();
    }

    /// <summary>
    /// Sends a request and waits for the match that answers it, or for its refusal. The caller goes on before the next command
    /// is read, and has to store the match before it waits again: the match's end may come in the same batch.
    /// </summary>
    protected Task<T> Ask<T>(IData request, CancellationToken token) where T : class, IData => questions.Ask<T>(request, token);

    protected static void Log(DeckModel deck)
    {
        var text = new StringBuilder($"Player deck {deck.Id} (Index {deck.Index}):");
        foreach (var card in deck.Cards) text.Append($"\n - {card}");
        EngineConsole.Log(text.ToString());
    }

    /// <summary>Tells the server how far away its lobbies are.</summary>
    protected async Task Ping(CancellationToken token)
    {
        string[] addresses = globalStateController.GetPingAddresses();
        int[] pings = await Task.WhenAll(addresses.Select(address => SendPing(address, token)));
        var text = new StringBuilder($"Ping {addresses.Length}:");
        var command = new PingTableCommand();
        foreach (var (address, ping) in addresses.Zip(pings))
        {
            text.Append(ping < 0 ? $"\n - {address} is failed" : $"\n - {address} is {ping}");
            if (ping >= 0) command.table[address] = ping;
        }
        EngineConsole.Log(text.ToString());
        if (oopsPresenter.IsShown) return; // The match was aborted meanwhile, and the fatal window has ended the connection.
        await commandServer.SendCommandAndForget(command);
    }

    /// <summary>Milliseconds; -1 for a lobby that can't be reached.</summary>
    static async Task<int> SendPing(string address, CancellationToken token)
    {
        try
        {
            var uri = new Uri(address);
            EngineConsole.Log($"Ping {address} ({uri})");
            using var ping = new Ping();
            var reply = await ping.SendPingAsync(uri.Host, longestPing, cancellationToken: token);
            return reply.Status == IPStatus.Success ? (int)reply.RoundtripTime : -1;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            EngineConsole.LogWarning($"Failed to ping '{address}': {error.GetBaseException().Message}");
            return -1;
        }
    }

    void OnGameStarted() => Parent.SwitchState<GameState>();

    /// <summary>The finished match can't be reached any more. A restart fetches what it has brought, and leads to the menu.</summary>
    void OnFinishedMatchClosed() => globalStateController.Restart();

    // A match may end before its battle has begun here: the next state deals with it.

    void OnMatchFinish(OnMatchFinishCommand? command)
    {
        if (gameService.MatchInfo is { } match && command?.matchKey == match.AuthString) match.Finish = command;
    }

    void OnMatchDestroy(OnMatchDestroyCommand? command)
    {
        if (gameService.MatchInfo is { } match) match.Destroy = command;
    }

    void OnPveMatchDestroy(OnPveMatchDestroyCommand? command)
    {
        if (gameService.MatchInfo is { } match) match.PveDestroy = command;
    }
}
