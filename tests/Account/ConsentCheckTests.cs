using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Tests;

/// <summary>The question whether a player has to be asked for consent.</summary>
public sealed class ConsentCheckTests
{
    [Theory]
    [InlineData(false, null, """{"cur":"EUR"}""")]
    [InlineData(false, "JPY", """{"cur":"JPY"}""")]
    [InlineData(true, null, null)]
    public void It_names_the_currency_of_a_store_that_answers_in_time(bool isSilent, string? testCurrency, string? body)
    {
        using var buyer = new StoreBuyer(billing: new ScriptedBilling { IsSilent = isSilent });
        var game = buyer.Game;
        if (isSilent) game.ExpectErrors("RequestSKU timed out");
        game.Link.Trouble = request => new(request, 200, HttpBody.Json("""{"gdpr_enabled":true}"""));
        var helper = new GdprEnabledCheckHelper(game.App.Scope.Get<Factory>(), buyer.Provider);
        helper.OverrideCurrency(testCurrency);

        var check = helper.GdprEnabledCheck(game.Link, "abc", [StoreBuyer.Gems], isDev: false, default);
        game.Run(9);
        Assert.Equal(isSilent, check.Status == MarloTaskStatus.Pending);
        game.Run(2);
        Assert.True(check.Result is { Success: true, Data: true });
        var call = Assert.Single(game.Link.Calls, request => request.Uri.AbsolutePath.Contains("gdpr"));
        Assert.Equal(("/v4/gdpr/abc", body), (call.Uri.PathAndQuery, call.Body?.AsText()));
    }

    [Theory]
    [InlineData(500, "{}", 500)]
    [InlineData(200, """{"gdpr_enabled":true,"error":{"code":7}}""", 7)]
    public void A_refusal_is_no_answer(int status, string reply, int code)
    {
        using var game = new HeadlessGame();
        game.Link.Trouble = request => new(request, status, HttpBody.Json(reply));
        var helper = new GdprEnabledCheckHelper(game.App.Scope.Get<Factory>(), "JPY");

        var check = helper.GdprEnabledCheck(game.Link, 1, ProviderType.Guest, null, ["any"], isDev: false, default);
        game.Run(1);
        Assert.Equal((false, false, code), (check.Result.Success, check.Result.Data, check.Result.ErrorCode));
        Assert.Equal("""{"platform":"8","provider":"10","project":"1","cur":"JPY"}""", game.Link.Calls[0].Body!.AsText());
    }
}
