using System.Security.Cryptography;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Host;

namespace Server.Matches;

/// <summary>A player's place in a match, whatever connection he has at the moment.</summary>
sealed class Seat(Side side)
{
    readonly List<IData> held = [];
    PlayerFeed? feed;

    public Side Side => side;
    public PlayerId Player => side.Player;
    /// <summary>The match's key as this player knows it. Nobody else may see it: it opens the seat.</summary>
    public string Key { get; private set; } = NewKey();
    /// <summary>The connection to the game that knows of this match. Only that one hears of its end.</summary>
    public Client? Game { get; set; }
    /// <summary>He has signed in anew and is on his way back here.</summary>
    public bool IsExpected { get; set; }
    /// <summary>None while he has left; an interrupted connection is still one.</summary>
    public Client? Client { get; private set; }
    public bool IsAway { get; set; } = true;
    /// <summary>He gave up before the match began. He is free for another one, and hears nothing more of this one.</summary>
    public bool HasResigned { get; set; }
    /// <summary>His client builds the battlefield.</summary>
    public bool IsLoading => feed != null && !IsReady;
    public bool IsReady { get; private set; }

    public void ChangeKey() => Key = NewKey();

    public void Enter(Client client) => Reset(client);
    public void Leave() => Reset(null);

    void Reset(Client? client)
    {
        Client = client;
        IsAway = client == null;
        IsReady = false;
        feed = null;
    }

    /// <summary>The battlefield as it is. What happens from now on waits until he is ready.</summary>
    public void Show(Battle battle, Func<PlayerFeed, OnMatchStartCommand> describe)
    {
        held.Clear();
        feed = battle.OpenFeed(side);
        Client!.Send(describe(feed));
    }

    public void GetReady()
    {
        if (feed == null) throw new Refusal("The battlefield has not been shown yet");
        IsReady = true;
        IsExpected = false;
    }

    public void Begin(OnUpdateRandomPoolCommand pool)
    {
        Client?.Send(pool);
        Client?.Send(new OnServerReadyCommand());
        Flush();
    }

    /// <summary>The lowest cell of a footprint, from the index that this player sees.</summary>
    public MapCell? CellOf(int index, int size) => feed?.CellOf(index, size);

    /// <summary>Everything new, in one go.</summary>
    public void Flush()
    {
        if (feed != null) held.AddRange(feed.Take());
        if (!IsReady) return;
        foreach (var message in held) Client?.Send(message);
        held.Clear();
    }

    static string NewKey() => RandomNumberGenerator.GetHexString(32, lowercase: true);
}
