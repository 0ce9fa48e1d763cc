/*
 * Stores one partner name for each player, sent by the client as a command, and separately reads
 * the campaign out of an install referrer for a client that asks. Decode stores nothing, so its
 * answer reaches the table only if a client sends it back through Update.
 */
using System.Web;
using Halden.Common;
using Halden.Services.Attribution;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Accounts;

/// <summary>Keeps which partner has brought a player, and none of the identifiers that are sent along.</summary>
public sealed class Attribution
{
    const int longestPartner = 200;

    readonly Database database;

    public Attribution(Database database)
    {
        this.database = database;
        database.Prepare("partners", "create table partners (player integer primary key, partner text not null)");
    }

    public string? PartnerOf(PlayerId player) =>
        database.Query("select partner from partners where player = ?1", row => row.GetString(0), player.Value).FirstOrDefault();

    /// <summary>
    /// A later command replaces the player's earlier partner. SQLite cuts the name to its first 200
    /// characters, so a longer one is shortened, not refused.
    /// </summary>
    [Answers]
    void Update(UpdateMarketingDataCommand command, Client client) => database.Execute(
        "insert or replace into partners values (?1, substr(?2, 1, ?3))", client.Player.Value, command.partner, longestPartner);

    /// <summary>A referrer is a query, which names its campaign.</summary>
    [Serves("/api/adjust/decode")]
    HttpResponse Decode(HttpRequest request)
    {
        // A body that is no JSON object counts as an empty referrer. From "a=1&campaign=spring"
        // the answer is the bare text "spring".
        string? campaign = HttpUtility.ParseQueryString($"{AccountService.Read(request)?["install_referrer"]}")["campaign"];
        if (!string.IsNullOrEmpty(campaign)) return new(request, 200, HttpBody.Text(campaign));
        return AccountService.Answer(request, new() { ["error"] = "The referrer names no campaign" });
    }
}
