using Quillfen.Network.Http;

namespace Server.Pages;

/// <summary>The frame of all that the server shows in a browser.</summary>
static class Page
{
    /// <param name="content">HTML, which holds nothing that a caller has sent.</param>
    public static HttpResponse Of(HttpRequest request, string title, string content, int status = 200)
    {
        string html = $$"""
            <!doctype html>
            <html lang="en">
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
            {{content}}
            </html>
            """;
        return new(request, status, HttpBody.Text(html, "text/html; charset=utf-8"))
        {
            Headers =
            {
                ["Cache-Control"] = "no-store",
                ["Content-Security-Policy"] = "default-src 'none'; style-src 'unsafe-inline'; frame-ancestors 'none'",
            },
        };
    }

    public static HttpResponse Redirect(HttpRequest request, string address) => new(request, 303) { Headers = { ["Location"] = address } };
}
