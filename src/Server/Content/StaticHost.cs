using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Quillfen.Network.Http;
using Server.Host;

namespace Server.Content;

/// <summary>Publishes the data files one by one and the texts in one archive, with a catalog of their digests.</summary>
public sealed class StaticHost(GameContent content)
{
    const string folder = "/s/", archive = "l10n.zip";

    [Serves(folder)]
    public HttpResponse Serve(HttpRequest request)
    {
        string name = request.Uri.AbsolutePath[folder.Length..];
        if (name == "revisions.txt") return new(request, 200, HttpBody.Text(Catalog()));
        return Find(name) is { } file ? new(request, 200, new(file, "application/octet-stream")) : new(request, 404);
    }

    [Serves(folder + "check_domain_availability.json")]
    public HttpResponse CheckDomain(HttpRequest request) => new(request, 200, HttpBody.Json("""{"ok":1}"""));

    /// <summary>
    /// Names the two revisions of the whole. No file has one of its own, since the catalog's digests show which have changed.
    /// </summary>
    [Serves(folder + "revision")]
    public HttpResponse Revisions(HttpRequest request) => new(request, 200, HttpBody.Text("1\n1\n"));

    /// <summary>The account library has no settings here beyond those that ship with it.</summary>
    [Serves(folder + "kinlay.json")]
    public HttpResponse LibrarySettings(HttpRequest request) => new(request, 200, HttpBody.Json("{}"));

    string Catalog() =>
        string.Concat(content.DataFiles.Select(name => Line(name + ".json", "dict")).Append(Line(archive, "l10n")));

    string Line(string name, string tag) => $"{Convert.ToHexStringLower(SHA256.HashData(Find(name)!))} s/{name} {tag}\n";

    byte[]? Find(string name)
    {
        if (name == archive) return PackTexts();
        string? found = content.DataFiles.FirstOrDefault(file => file + ".json" == name);
        return found is null ? null : Encoding.UTF8.GetBytes(content.Read(found));
    }

    /// <summary>The same texts always make the same archive, else everybody would download it again.</summary>
    byte[] PackTexts()
    {
        var bytes = new MemoryStream();
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create))
            foreach (var (language, texts) in content.Texts)
            {
                var entry = zip.CreateEntry($"client.{language.Replace('-', '_')}.loc");
                entry.LastWriteTime = new(2025, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using var writer = new StreamWriter(entry.Open());
                writer.Write(texts);
            }
        return bytes.ToArray();
    }
}
