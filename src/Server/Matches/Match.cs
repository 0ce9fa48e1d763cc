using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Match.Commands;
using Halden.Net;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using Server.Combat;
using Server.Host;

namespace Server.Matches;

/// <summary>One match with the connections of its players, from their coming to its end.</summary>
class Match
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60), Absence = TimeSpan.FromSeconds(30), SecondThought = TimeSpan.FromSeconds(3);
    /// <summary>Time to see the castle fall undisturbed, before the client turns to the results.</summary>
    static readonly TimeSpan LastSight = TimeSpan.FromSeconds(1);
    /// <summary>How often the server tries to store a result, once a minute.</summary>
    const int mostAttempts = 10;

    readonly Schedule schedule;
    readonly Clients clients;
    readonly OnUpdateRandomPoolCommand pool;
    IDisposable limit;
    IDisposable? clock, absence;
    bool isAborted, isSettled;
    int attempts;

    public Match(MatchPlan plan, Battle battle, Schedule schedule, Clients clients)
    {
        Plan = plan;
        Battle = battle;
        this.schedule = schedule;
        this.clients = clients;
        Seats = [.. battle.Sides.Where(side => side.Player != Constants.enemy).Select(side => new Seat(side))];
        pool = new() { pool = [.. Enumerable.Range(0, 200).Select(_ => battle.Random.Next(101))] };
        limit = schedule.After(Patience, Abort);
    }

    /// <summary>The battle is decided.</summary>
    public event Action? Finished;
    /// <summary>The result has to be stored; raised again as long as the disk refuses it.</summary>
    public event Action? Settling;
    /// <summary>The result is stored.</summary>
    public event Action? Settled;
    /// <summary>
    /// The result could not be stored yet; the message tells the players. Who starts anew is led back into the match.
    /// </summary>
    public event Action<IData>? Delayed;
    /// <summary>A player can hear how it ended: his client is not on its way into the match.</summary>
    public event Action<Seat>? Concluded;
    /// <summary>The match ended before it began.</summary>
    public event Action? Aborted;
    /// <summary>The match has stopped without a result; its players hear only this message.</summary>
    public event Action<IData>? Suspended;

    public MatchPlan Plan { get; }
    public Battle Battle { get; }
    public Seat[] Seats { get; }
    public bool HasStarted => clock != null;
    protected bool IsOver => Battle.Result != null;

    public Seat SeatOf(PlayerId player) => Seats.Single(seat => seat.Player == player);

    /// <summary>Whether a new connection may take a seat after the start.</summary>
    protected virtual bool CanBeRejoined => true;

    /// <summary>A player has connected, for the first time or again.</summary>
    public void Enter(Seat seat, Client client)
    {
        if (HasStarted && !CanBeRejoined)
        {
            client.Close();
            return;
        }
        seat.Enter(client);
        if (HasStarted) seat.Show(Battle, Describe);
        else Gather();
        NoteAbsence(seat);
    }

    /// <summary>A player's battlefield is built.</summary>
    public void GetReady(Seat seat, string matchKey)
    {
        if (matchKey != seat.Key) throw new Refusal("This is another match");
        if (isAborted) throw new Refusal("The match was called off");
        seat.GetReady();
        if (HasStarted) Begin([seat]);
        else Gather();
        if (isSettled) Concluded?.Invoke(seat);
        else if (attempts > 0) Settle(TimeSpan.Zero); // The player was told to make room on the disk, and is back.
    }

    /// <summary>The connection is interrupted, or goes on.</summary>
    public virtual void Reach(Seat seat, bool isReached)
    {
        seat.IsAway = !isReached;
        NoteAbsence(seat);
    }

    /// <summary>The connection has ended. Who closed it but stays in the game has given up.</summary>
    public virtual void Leave(Seat seat, bool onPurpose)
    {
        seat.Leave();
        NoteAbsence(seat);
        if (!onPurpose || IsOver) return;
        var game = clients.Find(seat.Player);
        if (Plan.Mode is GameModeEnum.Practice or GameModeEnum.Training) Resign(seat);
        else schedule.After(SecondThought, () =>
        {
            if (game is { IsReached: true } && clients.Find(seat.Player) == game && seat.Client == null) Resign(seat);
        });
    }

    /// <summary>Plays a card, or refuses it. The player hears the outcome at once.</summary>
    public virtual void Play(Seat seat, PlayedCard card)
    {
        Battle.CardPlay.Play(seat.Side, card);
        Flush();
    }

    /// <summary>Changes the battle against its rules, for a developer.</summary>
    public virtual void Cheat(Action<Battle> change)
    {
        if (!HasStarted || isAborted || IsOver) throw new Refusal("The match is not running");
        change(Battle);
        Flush();
        // A battle that a pause or a script holds makes no step in which it would be judged.
        if (Battle.Mode.Judge() is not { } result) return;
        Battle.End(result);
        Finish(LastSight);
    }

    /// <summary>A match against another nexus goes on, whatever one of its players wishes.</summary>
    public virtual void Pause(bool isPaused) { }

    public void Flush() => Array.ForEach(Seats, seat => seat.Flush());

    /// <summary>How it has ended, for one of its players.</summary>
    public OnMatchFinishCommand DescribeEnd(Seat seat) => new()
    {
        matchKey = seat.Key,
        winnerId = Battle.Result!.Winner?.Player ?? Constants.noPlayer,
        reason = Battle.Result.Reason.ToString().ToLowerInvariant(),
        reasonCode = (int)Battle.Result.Reason,
        inGameTime = (float)Battle.PlayTime
    };

    /// <summary>The battlefield for a player who enters.</summary>
    protected virtual OnMatchStartCommand Describe(PlayerFeed feed) =>
        HasStarted ? Snapshot.Resumed(Battle, feed) : Snapshot.Fresh(Battle, feed);

    /// <summary>The match does not begin without him.</summary>
    protected virtual bool IsAwaited(Seat seat) => true;

    /// <summary>Shows the battlefield when all who are awaited have come, and starts when they are ready.</summary>
    protected void Gather()
    {
        var awaited = Array.FindAll(Seats, IsAwaited);
        if (isAborted || Array.Exists(awaited, seat => seat.Client == null)) return;
        var arrived = Array.FindAll(Seats, seat => seat is { Client: not null, IsLoading: false, IsReady: false });
        foreach (var seat in arrived) seat.Show(Battle, Describe);
        if (arrived.Length > 0) Restart(Abort);
        if (Array.TrueForAll(awaited, seat => seat.IsReady)) Start();
    }

    protected virtual void Start()
    {
        limit.Dispose();
        clock = schedule.Every(TimeSpan.FromSeconds(BattleRules.Step), Step);
        Begin(Seats.Where(seat => seat.IsReady));
    }

    /// <summary>The battle begins for them, or goes on. They have not heard yet who is away.</summary>
    void Begin(IEnumerable<Seat> seats)
    {
        foreach (var seat in seats) seat.Begin(pool);
        foreach (var seat in Seats.Where(seat => seat.IsAway)) NoteAbsence(seat);
    }

    protected virtual void Step()
    {
        Battle.Step();
        Flush();
        if (IsOver) Finish(LastSight);
    }

    /// <summary>
    /// No player has been there for a while: the match is decided as it stands. The server's own player stays and plays on,
    /// or one early hit and a closed window would win against it.
    /// </summary>
    protected virtual void OnDeserted()
    {
        if (!Battle.HasOpponent) End(BattleResult.AtTime(Battle));
    }

    /// <summary>Opens the fatal window, which says what the player can mend.</summary>
    protected static OnErrorMessageCommand Explain(Exception error) => new() { message = error.Message, type = "unsaved", fatal = true };

    /// <summary>
    /// Stops the match without a result. Its connections are left for the clients to close: one that closes before the client
    /// has heard why would be taken for a fault of the network.
    /// </summary>
    protected void Suspend(IData farewell)
    {
        clock?.Dispose();
        limit.Dispose();
        isAborted = true;
        Log($"suspended after {Battle.Now:0} s");
        Suspended?.Invoke(farewell);
    }

    public virtual void Resign(Seat seat)
    {
        if (!HasStarted) Abort();
        else End(new(seat.Side.Other, BattleEnd.Left));
    }

    protected void End(BattleResult result)
    {
        if (IsOver) return;
        Battle.End(result);
        Finish(TimeSpan.Zero);
    }

    /// <param name="delay">Until the players hear of it.</param>
    void Finish(TimeSpan delay)
    {
        clock?.Dispose();
        absence?.Dispose();
        string outcome = Battle.Result!.Winner is { } winner ? $"player {winner.Player} wins" : "a draw";
        Log($"{outcome} ({Battle.Result.Reason}) after {Battle.Now:0} s");
        Finished?.Invoke();
        Settle(delay);
    }

    /// <summary>Nobody hears of a result that is not stored. Only a match that can be resumed waits for room on the disk.</summary>
    void Settle(TimeSpan delay) => schedule.Save(() => Settling?.Invoke(), error =>
    {
        if (error == null)
        {
            Conclude(delay);
            return;
        }
        EngineConsole.LogException(error);
        if (!Plan.IsResumable || error is not BlockedFileException || ++attempts == mostAttempts) Suspend(Explain(error));
        else
        {
            Delayed?.Invoke(Explain(error));
            Restart(() => Settle(TimeSpan.Zero));
        }
    });

    void Conclude(TimeSpan delay)
    {
        isSettled = true;
        Settled?.Invoke();
        schedule.After(delay, () =>
        {
            foreach (var seat in Seats)
                if (!seat.IsLoading && !seat.IsExpected) Concluded?.Invoke(seat);
        });
        Restart(() => Array.ForEach(Seats, seat => Concluded?.Invoke(seat))); // Concludes the seats of players who never arrive.
    }

    /// <summary>Calls the match off, unless it has started.</summary>
    public void Abort()
    {
        limit.Dispose();
        if (HasStarted || isAborted) return;
        isAborted = true;
        Log("called off");
        Aborted?.Invoke();
    }

    /// <summary>The log's one line for this match. The decks are in their order before the seed shuffled them.</summary>
    void Log(string result)
    {
        var decks = Battle.Sides.Select(side => $"player {side.Player} [{string.Join(' ', side.Contender.Deck)}]");
        EngineConsole.Log(
            $"Match {Plan.Number} ({Plan.Mode}): map {Plan.MapId}, seed {Battle.Seed}, {string.Join(" against ", decks)}: {result}");
    }

    void Restart(Action late)
    {
        limit.Dispose();
        limit = schedule.After(Patience, late);
    }

    /// <summary>The other player sees who is away.</summary>
    void NoteAbsence(Seat seat)
    {
        foreach (var other in Seats)
            if (other != seat && other.IsReady) other.Client?.Send(new OnOpponentChangeZombieStateCommand { isZombie = seat.IsAway });
        absence?.Dispose();
        bool isDeserted = HasStarted && !IsOver && Array.TrueForAll(Seats, other => other.IsAway);
        absence = isDeserted ? schedule.After(Absence, OnDeserted) : null;
    }
}
