/*
 * Makes practice accounts and trades an account's key for a code, which the client then sends to
 * the sign-in, where LoginReader spends it; a code works once and for 60 seconds.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Providers.Practice;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Accounts;

/// <summary>Answers the game's window for practice accounts.</summary>
sealed class PracticeAccountCalls(PracticeAccounts accounts)
{
    [Serves(PracticeSignIn.NewAccountPath)]
    HttpResponse Create(HttpRequest request) =>
        request.Method == HttpMethod.Post ? AccountService.Answer(request, new() { ["key"] = accounts.Create() }) : new(request, 405);

    [Serves(PracticeSignIn.CodePath)]
    HttpResponse SellCode(HttpRequest request)
    {
        // Find drops all but letters and digits and ignores case, so a key is accepted with or
        // without its hyphens.
        if (accounts.Find($"{AccountService.Read(request)?["key"]}") is not { } account) return new(request, PracticeSignIn.WrongKeyStatus);
        return AccountService.Answer(request, new JObject { ["user"] = $"{account}", ["code"] = accounts.IssueCode(account) });
    }
}
