using System.Net;
using Engine;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.WebView;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Providers.Practice;

/// <summary>
/// Stands in for a phone's web view, and draws no HTML: it shows the account window, posts the key to the sign-in page
/// and follows the redirects, each of which it reports.
/// </summary>
public sealed class PracticeWebView(IRequestResponseManager http, PracticeSignIn account, IPracticeAccountFront front) : IWebViewPlugin
{
    const int mostRedirects = 10;

    CancellationTokenSource? shown;
    IWebViewCallback? listener;

    public bool isShown() => shown != null;

    public void show(string url, IWebViewCallback callback, string[]? closeUrls)
    {
        shown = new();
        listener = callback;
        Browse(new(url), callback, closeUrls ?? [], shown).Forget();
    }

    public void hide()
    {
        if (shown is not { } view) return;
        shown = null;
        view.Cancel();
        listener!.onClosed();
    }

    /// <summary>The pages set none.</summary>
    public void clearCookies() { }

    async Task Browse(Uri page, IWebViewCallback callback, string[] closeUrls, CancellationTokenSource view)
    {
        try
        {
            await Load(page, callback, closeUrls, view.Token);
            var next = await AskForKey(page, view.Token);
            for (int count = 0; next != null && count < mostRedirects; count++) next = await Load(next, callback, closeUrls, view.Token);
        }
        catch (HttpRequestException error)
        {
            callback.onErrorReceived(page.AbsoluteUri, (int)(error.StatusCode ?? 0), error.Message);
        }
        finally
        {
            if (shown == view) hide();
        }
    }

    /// <summary>Gives where the page leads on to, if anywhere.</summary>
    async Task<Uri?> Load(Uri page, IWebViewCallback callback, string[] closeUrls, CancellationToken token)
    {
        callback.onPageStarted(page.AbsoluteUri);
        if (closeUrls.Contains(page.GetLeftPart(UriPartial.Path))) return null;
        var response = await Send(HttpMethod.Get, page, null, token);
        if (TargetOf(response) is { } target) return target;
        if (!response.IsSuccess) throw new HttpRequestException(response.Reason ?? "The page cannot be loaded", null, (HttpStatusCode)response.Status);
        callback.onPageFinished(page.AbsoluteUri);
        return null;
    }

    /// <summary>Gives where the page leads a right key; null when the player cancels.</summary>
    async Task<Uri?> AskForKey(Uri page, CancellationToken token)
    {
        Uri? target = null;
        return await front.Ask(account.NewAccount, Post, token) ? target : null;

        async Task<KeyVerdict> Post(string key)
        {
            var form = HttpBody.Text("key=" + Tools.UrlEncode(key), "application/x-www-form-urlencoded");
            var response = await Send(HttpMethod.Post, page, form, token);
            target = TargetOf(response);
            if (target != null) return KeyVerdict.Accepted;
            return response.Status == PracticeSignIn.WrongKeyStatus ? KeyVerdict.Wrong : KeyVerdict.Unreachable;
        }
    }

    MarloTask<HttpResponse> Send(HttpMethod method, Uri page, HttpBody? body, CancellationToken token) =>
        http.RegisterRequest(new(method, page, body) { IsSecret = true, StopsAtRedirect = true }, token);

    static Uri? TargetOf(HttpResponse response) =>
        response.Headers.TryGetValue("Location", out string? target) ? new(response.Request.Uri, target) : null;
}
