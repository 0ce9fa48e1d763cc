using Halden.Common;
using Halden.Data;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Http;
using Server.Host;
using Server.Players;

namespace Server.Accounts;

/// <summary>Links a second kind of account to a player's game. When both have a game already, the player keeps one of them.</summary>
public sealed class AccountMerge(
    AccountStore accounts, AccountService service, Sessions sessions, Clients clients, LoginReader logins,
    PlayerStore players, WalletStore wallets, TimeProvider time)
{
    // A login's code is spent when its conflict is told, so a ticket stands for the login until the player has chosen.
    readonly Vouchers<Ticket> tickets = new(time, Sessions.Life);

    [Serves("/social/merge")]
    public HttpResponse Merge(HttpRequest request)
    {
        if (AccountService.Read(request) is not { } data) return new(request, 400);
        try
        {
            return AccountService.Answer(request, Merge(data, request.Uri.Authority));
        }
        catch (Refusal refusal)
        {
            return AccountService.Answer(request, new() { ["code"] = "refused", ["msg"] = refusal.Message });
        }
    }

    JObject Merge(JObject data, string host)
    {
        var session = sessions.FindSignIn((string?)(data["request_auth"] as JValue)) ?? throw new Refusal("Nobody is signed in");
        var current = session.Player;
        var (login, shown) = ReadLogin(data["auth_params"], session);
        if (accounts.Find(login.Names) is not { } other)
        {
            accounts.Link(login.Names, current);
            return Conclude("success", current, login, host);
        }
        if (other == current) return Conclude("do_nothing", current, login, host);
        if (shown != null && shown != other) throw new Refusal("The login has come to another game since the player was asked");
        // A player without any progress is not asked: he gets the other game.
        string? chosen = players.Find(current) == null ? other.ToString() : (string?)(data["mainacc"] as JValue);
        if (chosen == null)
        {
            var games = new JObject(Describe(current, isCurrent: true), Describe(other, isCurrent: false));
            var ticket = new JObject { ["ticket"] = tickets.Issue(new(login, session, other)) };
            return new() { ["merge_result"] = "conflict", ["userlist"] = games, ["auth_params"] = ticket };
        }
        if (chosen == current.ToString())
        {
            GiveUp(other, kept: current, session);
            return Conclude("success", current, login, host);
        }
        if (chosen != other.ToString()) throw new Refusal("That is somebody else's account");
        GiveUp(current, kept: other, session);
        return Conclude("auth", other, login, host);
    }

    /// <summary>
    /// Reads the new login, or the ticket that stands for it. A ticket also names the other game that the player was shown.
    /// </summary>
    (Login Login, PlayerId? Shown) ReadLogin(JToken? parameters, Session session) => parameters switch
    {
        JArray and [JObject fresh, ..] => (logins.Read(fresh), null),
        JObject held when tickets.TrySpend($"{held["ticket"]}", out var ticket) && ticket.Asker == session => (ticket.Login, ticket.Other),
        _ => throw new Refusal("Nobody has logged in"),
    };

    /// <summary>
    /// Answers with a session for the new login, in which its provider finds its token. After "auth" the
    /// client goes on with that session.
    /// </summary>
    JObject Conclude(string result, PlayerId kept, Login login, string host)
    {
        var serverData = service.OpenSession(accounts.Get(kept), login, host);
        var reply = new JObject { ["merge_result"] = result, ["us_auth_response"] = serverData["social"]!["auth"] };
        if (result == "auth") reply["auth_response"] = serverData;
        return reply;
    }

    void GiveUp(PlayerId game, PlayerId kept, Session asking)
    {
        accounts.Move(game, kept);
        clients.Oust(game, asking);
        sessions.EndAll(game);
    }

    JProperty Describe(PlayerId id, bool isCurrent)
    {
        var player = players.Find(id);
        return new(id.ToString(), new JObject
        {
            ["user_id"] = id.ToString(),
            ["last_visit"] = accounts.Get(id).Seen,
            ["is_current"] = isCurrent ? 1 : 0,
            ["nickname"] = player?.Nickname,
            ["level"] = player?.Level ?? 1,
            ["soft"] = wallets.Count(id, CurrencyTypeEnum.Soft),
            ["hard"] = wallets.Count(id, CurrencyTypeEnum.Hard),
            ["rating"] = player?.Rating ?? 0,
        });
    }

    sealed record Ticket(Login Login, Session Asker, PlayerId Other);
}
