using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Backend;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Providers.Practice;

/// <summary>The practice account of this folder, on which both sign-in packages stand. It remembers the key for silent sign-ins.</summary>
public sealed class PracticeSignIn(IRequestResponseManager http, Credentials credentials, IPracticeAccountFront front) : IDefaultBindGlobal
{
    public const string NewAccountPath = "/practice/account", CodePath = "/practice/code";
    public const int WrongKeyStatus = 403;
    const string keyName = "PracticeAccountKey";

    // Accepted in this run. The disk may not have taken it.
    string? acceptedKey;
    // Leads to another game than the player's, and he has yet to choose between the two.
    string? disputedKey;

    /// <summary>
    /// Makes a new account and gives its key, or null when the account service cannot be reached. The function itself is
    /// null while nobody is signed in: a new account would then begin an empty game, while a guest links it to his own.
    /// </summary>
    public Func<Task<string?>>? NewAccount => MarloHelper.Instance is { Authorized: true } ? MakeKey : null;

    string? Key => acceptedKey ?? credentials.Get(keyName);

    /// <summary>Asks nothing of the player.</summary>
    public async Task<PracticeGrant> SignInSilently() => Key is { } key ? await BuyCode(key) : new(KeyVerdict.Wrong);

    /// <summary>
    /// Signs in with the remembered key. The window is shown only when there is none or it is wrong, and not when the
    /// service is away: a player who is offered a new account then might leave his game. Null when the player cancels.
    /// </summary>
    public async Task<PracticeGrant?> SignIn()
    {
        var grant = await SignInSilently();
        if (grant.Verdict != KeyVerdict.Wrong) return grant;
        string? entered = null;
        if (!await front.Ask(NewAccount, TryKey)) return null;
        acceptedKey = entered;
        return grant;

        async Task<KeyVerdict> TryKey(string key)
        {
            entered = key;
            grant = await BuyCode(key);
            return grant.Verdict;
        }
    }

    /// <summary>Remembers the key for later starts, since the account leads to the player's game.</summary>
    public void Keep()
    {
        acceptedKey ??= disputedKey;
        if (acceptedKey != null) credentials.Set(keyName, acceptedKey);
    }

    /// <summary>
    /// Forgets the key for now, since the account leads to another game. If the player chooses that game,
    /// <see cref="Keep"/> remembers the key again; else the next login asks for one.
    /// </summary>
    public void Dispute()
    {
        disputedKey = Key;
        SignOut();
    }

    public void SignOut()
    {
        acceptedKey = null;
        credentials.Delete(keyName);
    }

    async Task<string?> MakeKey() => (string?)(await Call(NewAccountPath, [])).Data?["key"];

    async Task<PracticeGrant> BuyCode(string key)
    {
        var (error, reply) = await Call(CodePath, new() { ["key"] = key });
        if ((string?)reply?["code"] is { } code) return new(KeyVerdict.Accepted, (string?)reply["user"], code);
        return new(error?.Code == WrongKeyStatus ? KeyVerdict.Wrong : KeyVerdict.Unreachable);
    }

    async Task<ParseResponseResult<JObject>> Call(string path, JObject data)
    {
        var request = new ApiRequest<JObject>(new() { IsDev = KinlaySettings.IsDev }, path) { Data = data, IsSecret = true };
        return await HttpExtentions.ParseHttpMessageAsync<JObject>(await http.RegisterRequest(HttpExtentions.ToHttpRequest(request)));
    }
}

/// <param name="Code">Signs in once, within a minute.</param>
public sealed record PracticeGrant(KeyVerdict Verdict, string? User = null, string? Code = null)
{
    public override string ToString() => $"{Verdict}";
}
