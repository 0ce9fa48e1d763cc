using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Providers.Practice;

/// <summary>The practice account of this folder, on which both sign-in packages stand. It remembers the key for silent sign-ins.</summary>
public sealed class PracticeSignIn(IRequestResponseManager http, Credentials credentials, IPracticeAccountFront front) : IDefaultBindGlobal
{
    public const string NewAccountPath = "/practice/account", CodePath = "/practice/code";
    public const int WrongKeyStatus = 403;
    const string keyName = "PracticeAccountKey";

    // Holds for this run even where the disk does not take it.
    string? acceptedKey;

    string? Key => acceptedKey ?? credentials.Get(keyName);

    /// <summary>Null when the account service cannot be reached.</summary>
    public async Task<string?> MakeKey() => (string?)(await Call(NewAccountPath, [])).Data?["key"];

    /// <summary>Asks nothing of the player. A key that the service does not know is forgotten.</summary>
    public async Task<PracticeGrant> SignInSilently()
    {
        var grant = Key is { } key ? await BuyCode(key) : new(KeyVerdict.Wrong);
        if (grant.Verdict == KeyVerdict.Wrong) SignOut();
        return grant;
    }

    /// <summary>
    /// Shows the window unless a key is remembered: offered a new account while the service is away, a player might leave his game.
    /// Null when the player cancels.
    /// </summary>
    public async Task<PracticeGrant?> SignIn()
    {
        var grant = await SignInSilently();
        if (grant.Verdict != KeyVerdict.Wrong) return grant;
        string? entered = null;
        if (!await front.Ask(MakeKey, TryKey)) return null;
        acceptedKey = entered;
        credentials.Set(keyName, entered!);
        return grant;

        async Task<KeyVerdict> TryKey(string key)
        {
            entered = key;
            grant = await BuyCode(key);
            return grant.Verdict;
        }
    }

    public void SignOut()
    {
        acceptedKey = null;
        credentials.Delete(keyName);
    }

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
