using Halden.Common;
using Halden.Data;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Http;
using Server.Host;
using Server.Players;

namespace Server.Accounts;

/// <summary>Links a second kind of account to a player's game. When both have a game already, the player keeps one of them.</summary>
public sealed class AccountMerge(
    AccountStore accounts, AccountService service, Sessions sessions, Clients clients, Development development,
    PlayerStore players, WalletStore wallets)
{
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
        var parameters = (data["auth_params"] as JArray)?.FirstOrDefault() as JObject;
        var login = Login.Read(parameters ?? throw new Refusal("Nobody has logged in"), development);
        if (accounts.Find(login.Names) is not { } other)
        {
            accounts.Link(login.Names, current);
            return new() { ["merge_result"] = "success" };
        }
        if (other == current) return new() { ["merge_result"] = "do_nothing" };
        // Who has not played yet has nothing to lose.
        string? chosen = players.Find(current) == null ? other.ToString() : (string?)(data["mainacc"] as JValue);
        if (chosen == null)
        {
            var games = new JObject(Describe(current, isCurrent: true), Describe(other, isCurrent: false));
            return new() { ["merge_result"] = "conflict", ["userlist"] = games, ["auth_params"] = data["auth_params"] };
        }
        if (chosen == current.ToString())
        {
            GiveUp(other, kept: current, session);
            return new() { ["merge_result"] = "success" };
        }
        if (chosen != other.ToString()) throw new Refusal("That is somebody else's account");
        GiveUp(current, kept: other, session);
        return new() { ["merge_result"] = "auth", ["auth_response"] = service.OpenSession(accounts.Get(other), login.Provider, host) };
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
}
