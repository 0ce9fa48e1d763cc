/*
 * Keeps one amount per player and currency, where a missing row means zero. Add creates the row or
 * raises it, and Take checks the balance before lowering it. Neither tells the client, which gets
 * its amounts only through Send. The table's own check keeps an amount from going below zero.
 */
using Halden.Common;
using Halden.Data;
using Halden.Data.Wallet;
using Server.Host;

namespace Server.Players;

/// <summary>The players' money.</summary>
public sealed class WalletStore
{
    readonly Database database;

    public WalletStore(Database database)
    {
        this.database = database;
        database.Prepare("money", """
            create table money (
                player integer not null, currency integer not null, amount integer not null check (amount >= 0),
                primary key (player, currency))
            """);
    }

    /// <summary>At login and to correct a mistake. In between the client counts by itself.</summary>
    [AtLogin(Stage.Profile)]
    public void Send(Client client)
    {
        // Each currency but Unknown is sent, with 0 for those the player never had.
        var currencies = Enum.GetValues<CurrencyTypeEnum>().Where(currency => currency != CurrencyTypeEnum.Unknown);
        var amounts = currencies.ToDictionary(currency => currency, currency => Count(client.Player, currency));
        client.Send(new OnSyncCurrencyCommand { data = amounts });
    }

    /// <summary>
    /// Without a row FirstOrDefault yields 0, so callers need no case for new players.
    /// </summary>
    public long Count(PlayerId player, CurrencyTypeEnum currency) =>
        database.Query("select amount from money where player = ?1 and currency = ?2",
            row => row.GetInt64(0), player.Value, (int)currency).FirstOrDefault();

    /// <summary>
    /// The conflict is on player and currency: with 100 stored, adding 50 updates the row to 150.
    /// </summary>
    public void Add(PlayerId player, CurrencyTypeEnum currency, int amount) =>
        database.Execute("insert into money values (?1, ?2, ?3) on conflict do update set amount = amount + ?3",
            player.Value, (int)currency, amount);

    /// <summary>Leaves nobody any of a currency; returns what each had.</summary>
    public List<(PlayerId Player, int Amount)> TakeFromAll(CurrencyTypeEnum currency) =>
        database.Query("delete from money where currency = ?1 and amount > 0 returning player, amount",
            row => (new PlayerId(row.GetInt64(0)), row.GetInt32(1)), (int)currency);

    /// <summary>Refuses what the player does not have.</summary>
    public void Take(PlayerId player, CurrencyTypeEnum currency, int amount)
    {
        // A negative amount is refused too, since subtracting it would add money.
        if (amount < 0 || Count(player, currency) < amount) throw new Refusal($"There is not enough {currency}");
        database.Execute("update money set amount = amount - ?3 where player = ?1 and currency = ?2",
            player.Value, (int)currency, amount);
    }
}
