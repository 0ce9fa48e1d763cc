/*
 * Keeps one database row with the spins since the last win, the last winner and his coins, and
 * works out the pool from it at each reading. SlotMachine calls Grow for a spin, then Take if the
 * outcome holds the jackpot, so the winning spin counts too. Take tells the logged-in clients of
 * the win but not of the new pool, which Announce sends afterwards.
 */
using Halden.Common;
using Halden.Shops.SlotMachine;
using Server.Content;
using Server.Host;

namespace Server.Slots;

/// <summary>One pool of coins for all players: each spin adds to it, and its winner takes it whole.</summary>
public sealed class Jackpot
{
    readonly Clients clients;
    readonly Database database;
    readonly int start, growth;

    public Jackpot(Clients clients, Database database, GameContent content)
    {
        this.clients = clients;
        this.database = database;
        start = content.Section<int>("slots/jackpot/starts_at");
        growth = content.Section<int>("slots/jackpot/grows_each_spin_by");
        database.Prepare("jackpot",
            "create table jackpot (spins integer not null, winner integer not null, won integer not null)",
            "insert into jackpot values (0, 0, 0)");
    }

    public long Value => Describe().value;

    IEnumerable<Client> Audience => clients.All.Where(client => client.IsLoggedIn);

    public void Grow() => database.Execute("update jackpot set spins = spins + 1");

    /// <summary>Empties the pool and tells everybody who has won; returns the coins that were in it.</summary>
    public int Take(PlayerId winner)
    {
        // Read before the update, which sets the spins to zero and so puts the pool back to its
        // start.
        long value = Value;
        database.Execute("update jackpot set spins = 0, winner = ?1, won = ?2", winner.Value, value);
        foreach (var client in Audience) client.Send(new OnJackpotWinnerCommand { winner = winner, jackpotValue = value });
        return (int)value;
    }

    public void Announce()
    {
        var news = Describe();
        foreach (var client in Audience) client.Send(news);
    }

    [Answers]
    void Send(JackpotValueCommand _, Client client) => client.Send(Describe());

    /// <summary>
    /// For example, a start of 1000 and a growth of 5 give 1000 + 5 * 20 = 1100 after 20 spins.
    /// </summary>
    OnJackpotValueCommand Describe() => database.Query("select spins, winner, won from jackpot", row => new OnJackpotValueCommand
    {
        value = start + growth * row.GetInt64(0),
        lastWinner = new(row.GetInt64(1)),
        lastWinnerValue = row.GetInt64(2),
    }).Single();
}
