/*
 * Answers the social requests of clients that hold a session. Each handler passes a function to
 * Answer, which checks the session and the body first and runs the function only when both are
 * good. Profiles come from the player store, while payloads live in a table of their own, written
 * by SetPayload and read by DecodePayload.
 */
using System.Web;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Server.Host;
using Server.Players;

namespace Server.Accounts;

/// <summary>Profiles, payloads and tokens for whoever is signed in. Nobody has friends here, and no message is pushed.</summary>
sealed class SocialCalls
{
    const int mostProfiles = 100, longestPayload = 16 << 10;

    readonly Database database;
    readonly PlayerStore players;
    readonly Sessions sessions;

    public SocialCalls(Database database, PlayerStore players, Sessions sessions)
    {
        this.database = database;
        this.players = players;
        this.sessions = sessions;
        database.Prepare("payloads", "create table payloads (id text primary key, data text not null)");
    }

    [Serves("/v3/profile/get")]
    HttpResponse GetProfiles(HttpRequest request) => Answer(request, data => Profiles(data["uids"]));

    [Serves("/v3/profile/get_ext")]
    HttpResponse GetProfilesByExternalId(HttpRequest request) => Answer(request, data => Profiles(data["ext_ids"]));

    /// <summary>
    /// Null ids give an empty list of profiles, in the same shape as the other profile replies.
    /// </summary>
    [Serves("/v3/profile/friends")]
    HttpResponse GetFriends(HttpRequest request) => Answer(request, _ => Profiles(ids: null));

    [Serves("/v3/profile/appfriends")]
    HttpResponse GetPlayingFriends(HttpRequest request) => GetFriends(request);

    [Serves(KinlayConstants.ApiRequests.PUSH_TOKEN_CHANGED)]
    HttpResponse ChangePushToken(HttpRequest request) => Answer(request, _ => []);

    /// <summary>Tokens do not run out, so a refresh gives the same one back.</summary>
    [Serves(KinlayConstants.ApiRequests.TOKEN_REQUEST)]
    HttpResponse RefreshToken(HttpRequest request) => Answer(request, data => new() { ["access_token"] = data["access_token"] });

    /// <summary>Others are told a payload's id, so what stands under it is never replaced.</summary>
    [Serves("/api/payload/set")]
    HttpResponse SetPayload(HttpRequest request) => Answer(request, data =>
    {
        string id = $"{data["id"]}", text = $"{data["data"]}";
        // The limit of 16384 characters is for id and text together: an id of 10 leaves 16374 for
        // the text.
        if (id.Length == 0 || id.Length + text.Length > longestPayload) throw new Refusal("The payload has no id, or is too long");
        // The insert skips an id that exists and then reports no changed row, so a taken id is
        // noticed without a separate query.
        if (database.Execute("insert or ignore into payloads values (?1, ?2)", id, text) == 0) throw new Refusal("The id is taken");
        return [];
    });

    /// <summary>The first letter of what is asked for tells the payload's kind; the id follows.</summary>
    [Serves("/api/payload/decode")]
    HttpResponse DecodePayload(HttpRequest request) => Answer(request, data =>
    {
        // SQLite counts characters from 1, so "xabc" looks for the id "abc". The id is the primary
        // key, so there is one row or none, and none gives an empty object.
        var found = database.Query("select data from payloads where id = substr(?1, 2)", row => row.GetString(0), $"{data["payload"]}");
        return found is [var text] ? new() { ["payload"] = text } : [];
    });

    HttpResponse Answer(HttpRequest request, Func<JObject, JObject> reply)
    {
        // The sid comes from the query, not the body, and is checked first: without a session the
        // answer is 401 even when the body is bad as well.
        if (sessions.FindBySid(HttpUtility.ParseQueryString(request.Uri.Query)["sid"]) == null) return new(request, 401);
        return AccountService.Read(request) is { } data ? AccountService.Answer(request, reply(data)) : new(request, 400);
    }

    JObject Profiles(JToken? ids)
    {
        // Anything but an array counts as empty. Ids may be numbers or numeric text; those that do
        // not parse or have no player are dropped, so the reply can be shorter than the request.
        // The limit is applied before the lookup, so dropped ids use it up too.
        var found = (ids as JArray ?? []).Take(mostProfiles).Select(id => long.TryParse($"{id}", out long number) ? players.Find(number) : null);
        var profiles = found.OfType<Player>()
            .Select(player => new JObject { ["id"] = $"{player.Id}", ["ext_id"] = $"{player.Id}", ["nickname"] = player.Nickname });
        return new() { ["profiles"] = new JArray(profiles) };
    }
}
