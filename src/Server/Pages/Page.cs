/*
 * Wraps a piece of HTML in the common page and fills in its texts. The language is chosen once per
 * request from the Accept-Language header, and then used for the title, the lang attribute and
 * each key in braces. Texts are HTML-encoded as they are put in, while the content around them
 * goes out as it is, so callers must pass only markup of their own.
 */
using System.Net;
using System.Text.RegularExpressions;
using Halden.Services.Localization;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Http;
using Server.Content;

namespace Server.Pages;

/// <summary>The frame of all that the server shows in a browser, in the language that the browser asks for.</summary>
sealed partial class Page(GameContent gameContent)
{
    JObject Texts => field ??= gameContent.Texts;

    /// <summary>
    /// Only lower-case letters, underscores and slashes make a key; braces around anything else
    /// stay in the page as written.
    /// </summary>
    [GeneratedRegex(@"\{([a-z_/]+)\}")]
    static partial Regex TextKey { get; }

    /// <param name="content">HTML with the keys of its texts in braces. It holds nothing that a caller has sent.</param>
    public HttpResponse Of(HttpRequest request, string titleKey, string content, int status = 200)
    {
        var language = LanguageOf(request);
        // A key without a text in this language is shown as the key itself.
        string TextOf(string key) => WebUtility.HtmlEncode((string?)language.Value[key] ?? key);
        string title = TextOf(titleKey);
        string html = $$"""
            <!doctype html>
            <html lang="{{language.Name}}">
            <meta charset="utf-8">
            <meta name="viewport" content="width=device-width">
            <title>Brindle: {{title}}</title>
            <style>
              body { max-width: 30em; margin: 4em auto; padding: 0 1em; font: 18px/1.5 sans-serif; background: #241A45; color: #F6F0FF }
              input, button { box-sizing: border-box; width: 100%; margin: .3em 0; padding: .6em; border: 0; border-radius: .4em; font: inherit }
              button { background: #FFC62E; font-weight: bold; cursor: pointer }
              form { margin: 1.5em 0 }
            </style>
            <h1>{{title}}</h1>
            {{TextKey.Replace(content, match => TextOf(match.Groups[1].Value))}}
            </html>
            """;
        // The policy lets the inline style above work and blocks scripts, images and other loads,
        // so a page that needs one must change it here.
        return new(request, status, HttpBody.Text(html, "text/html; charset=utf-8"))
        {
            Headers =
            {
                ["Cache-Control"] = "no-store",
                ["Content-Security-Policy"] = "default-src 'none'; style-src 'unsafe-inline'; frame-ancestors 'none'",
            },
        };
    }

    /// <summary>
    /// Status 303 makes the browser fetch the address with GET, even after a posted form.
    /// </summary>
    public static HttpResponse Redirect(HttpRequest request, string address) => new(request, 303) { Headers = { ["Location"] = address } };

    /// <summary>A browser lists its languages from the most wanted down, as "ru-RU,ru;q=0.9,en;q=0.8".</summary>
    JProperty LanguageOf(HttpRequest request)
    {
        // Only the part before the region counts: "fr;q=0.9" becomes "fr-" and finds "fr-FR". The
        // order of the list decides, not the q values. An empty header gives "-", which fits no
        // language name, so the English appended at the end is taken; the texts must contain it,
        // or First throws.
        var spoken =
            from wish in request.Headers.GetValueOrDefault("Accept-Language", "").Split(',').Append(Locale.English)
            from language in Texts.Properties()
            where language.Name.StartsWith(wish.Trim().Split('-', '_', ';')[0] + "-", StringComparison.OrdinalIgnoreCase)
            select language;
        return spoken.First();
    }
}
