/*
 * Runs the client's file sync against a host that lives in memory. The nested Host keeps the
 * published files and a catalog with one line for each, answers requests from them and notes the
 * names asked for. A test publishes files, calls Sync and then checks both what was asked and what
 * lies on disk. Asked empties its notes, so each call covers the time since the one before. The
 * game's folder lasts through a test, so a second Sync meets the files and the index,
 * file_sync.txt, that the first one left.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Autofac;
using Engine;
using Halden.App;
using Halden.Data.Sync;
using Halden.Statistics;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Http;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.MarloTasks;

namespace Tests;

public sealed class StaticFileTests : IDisposable
{
    readonly Host host = new();
    readonly HeadlessGame game;
    readonly StaticFileController files;

    public StaticFileTests()
    {
        game = new(install: builder =>
        {
            ProjectInstaller.Install(builder);
            // Autofac resolves the last registration of a service, so the host has to come after
            // the project's own installer to be the one in use.
            builder.RegisterInstance<IRequestResponseManager>(host);
        });
        files = game.App.Scope.Get<StaticFileController>();
    }

    public void Dispose() => game.Dispose();

    /// <summary>Publishes files and notes what is asked of it.</summary>
    sealed class Host : IRequestResponseManager
    {
        readonly Dictionary<string, byte[]> files = [];
        readonly List<string> asked = [];
        public readonly Dictionary<string, string> Catalog = [];

        public Uri? LastCatalog { get; private set; }

        public void Publish(string name, string tag, byte[] content)
        {
            files[name] = content;
            // The sum is taken from the content, so publishing other content under the same name
            // changes the catalog line, and that is how the client learns of a new version.
            Catalog[name] = $"{Convert.ToHexStringLower(SHA512.HashData(content))[..64]} {name} {tag}"; // It only looks like a SHA-256.
        }

        public void Publish(string name, string text) => Publish(name, "dict", Encoding.UTF8.GetBytes(text));
        /// <summary>
        /// The catalog line stays, so the client still asks for the file and gets a 404.
        /// </summary>
        public void Lose(string name) => files.Remove(name);

        /// <summary>What was asked since the last time, but for the catalog and statistics.</summary>
        public string[] Asked()
        {
            string[] names = [.. asked.Where(name => name is not ("s/revisions.txt" or "event")).Order()];
            asked.Clear();
            return names;
        }

        public async MarloTask<HttpResponse> RegisterRequest(HttpRequest request, CancellationToken token = default)
        {
            // One of the tested addresses has a mirror folder; without it the names are the same
            // as those published.
            string name = request.Uri.AbsolutePath[1..].Replace("mirror/", "");
            if (name == "s/revisions.txt") LastCatalog = request.Uri;
            asked.Add(name);
            // The catalog is put together at each request, so lines that a test adds or changes
            // between two syncs are seen by the next one.
            byte[]? content = name == "s/revisions.txt" ? Encoding.UTF8.GetBytes(string.Join('\n', Catalog.Values)) : files.GetValueOrDefault(name);
            return content is null ? new(request, 404) : new(request, 200, new(content, null));
        }

        public void CancelAllRequests() { }
    }

    string Text(string name) => File.ReadAllText(files.GetPath("dict", name));
    /// <summary>
    /// Waits on the spot and lets the exception of LoadFrom through as it is. The tests need that,
    /// because Assert.Throws accepts only the exact type.
    /// </summary>
    void Sync() => files.LoadFrom("host", default).GetAwaiter().GetResult();
    string Failure() => Assert.Throws<IOException>(Sync).Message;

    /// <summary>
    /// As when relative links are resolved, a last segment without a slash is replaced, so "mirror"
    /// is lost while "mirror/" is kept. The address with a port is asked over http.
    /// </summary>
    [Theory]
    [InlineData("static.example/mirror/", "https://static.example/mirror/s/revisions.txt")]
    [InlineData("static.example/mirror", "https://static.example/s/revisions.txt")]
    [InlineData("server.local:81", "http://server.local:81/s/revisions.txt")]
    public void Files_come_from_the_host_that_the_sign_in_names(string address, string catalog)
    {
        game.Await(files.LoadFrom(address, default));
        Assert.Equal(catalog, $"{host.LastCatalog}");
    }

    static byte[] Archive(params string[] names)
    {
        var bytes = new MemoryStream();
        // The zip's directory is written when the archive is disposed, so the bytes may be taken
        // only after this block. Each entry must also be closed before the next one is created,
        // and holds its own name as its text.
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create))
            foreach (string name in names)
                using (var writer = new StreamWriter(zip.CreateEntry(name).Open())) writer.Write(name);
        return bytes.ToArray();
    }

    [Fact]
    public void Only_what_is_new_changed_or_missing_is_downloaded()
    {
        host.Publish("towers.json", "towers");
        host.Publish("s/maps.json", "maps");
        host.Publish("texts.zip", "dict", Archive("en.loc", "ru.loc", "more/de.loc"));
        Sync();
        Assert.Equal(["s/maps.json", "texts.zip", "towers.json"], host.Asked());
        // The folder in "s/maps.json" belongs to the address only: the file is stored under its
        // tag, as dict/maps.json.
        Assert.Equal(["maps", "en.loc", "ru.loc"], new[] { "maps.json", "en.loc", "ru.loc" }.Select(Text));

        Sync();
        Assert.Empty(host.Asked());

        host.Publish("towers.json", "better towers");
        // The catalog line of the maps is unchanged, so it is the missing file alone that has them
        // fetched again. The untouched archive is not asked for.
        File.Delete(files.GetPath("dict", "maps.json"));
        Sync();
        Assert.Equal(["s/maps.json", "towers.json"], host.Asked());
        Assert.Equal(["maps", "better towers"], new[] { "maps.json", "towers.json" }.Select(Text));

        // One lost entry costs the download of its whole archive.
        File.Delete(files.GetPath("dict", "ru.loc"));
        Sync();
        Assert.Equal(["texts.zip"], host.Asked());

        game.ExpectErrors("Failed to open/parse file");
        // An index cut off in the middle is reported and then taken as empty, so all three files
        // are downloaded anew.
        File.WriteAllText(files.GetPath("file_sync.txt"), "{\"check_list\": [");
        Sync();
        Assert.Equal(3, host.Asked().Length);
    }

    [Fact]
    public void A_file_that_comes_from_two_sources_stays_as_it_is()
    {
        host.Publish("all.zip", "dict", Archive("maps.json"));
        host.Publish("maps.json", "from its own line");
        Sync();
        // The archive and the separate line both write maps.json. If the overwritten one counted
        // as changed, each sync would fetch it again; the archive's text is the one that stays.
        Assert.Equal(2, host.Asked().Length);
        Sync();
        Assert.Empty(host.Asked());
        Assert.Equal("maps.json", Text("maps.json"));
    }

    [Fact]
    public void An_index_of_another_folder_counts_for_nothing()
    {
        host.Publish("towers.json", "towers");
        Sync();
        host.Asked();
        string index = files.GetPath("file_sync.txt"), here = files.GetPath("dict"), original = files.GetPath() + " original";
        Directory.Move(here, original);
        // The index now points to the moved files, which do exist and match the catalog. The sync
        // must still download them, since they are not in this game's folder.
        File.WriteAllText(index, File.ReadAllText(index).Replace(here, original));
        Sync();
        Assert.Equal(["towers.json"], host.Asked());
        // Single also proves that the entry of the other folder was replaced and not kept beside
        // the new one.
        var entry = (JObject)JObject.Parse(File.ReadAllText(index))["check_list"]!.Single();
        Assert.Equal(["version", "source_name", "zip_sum", "file_names", "tag"], entry.Properties().Select(field => field.Name));
    }

    [Fact]
    public void What_was_there_outlives_a_failed_sync()
    {
        host.Publish("towers.json", "towers");
        Sync();

        host.Publish("towers.json", "better towers");
        // The catalog promises the new version but the download fails, so the old file must not be
        // removed beforehand.
        host.Lose("towers.json");
        Assert.Equal("Failed to download towers.json", Failure());
        Assert.Equal("towers", Text("towers.json"));

        host.Publish("towers.json", "better towers");
        host.Publish("maps.json", "maps");
        Directory.CreateDirectory(files.GetPath("dict", "maps.json")); // nothing can be written there
        Assert.Equal("Failed to download maps.json", Failure());

        Directory.Delete(files.GetPath("dict", "maps.json"));
        Sync();
        Assert.Equal(["better towers", "maps"], new[] { "towers.json", "maps.json" }.Select(Text));
    }

    /// <summary>
    /// A name or a tag that climbs out is refused, with either kind of slash. The last line is
    /// refused because it has no tag.
    /// </summary>
    [Theory]
    [InlineData("towers.json ..")]
    [InlineData("towers.json a/../../..")]
    [InlineData("s/.. dict")]
    [InlineData("..\\..\\run.exe dict")]
    [InlineData("towers.json")]
    public void A_catalog_that_leads_outside_is_refused(string line)
    {
        host.Catalog["bad"] = "1 " + line;
        Assert.StartsWith("Invalid data: ", Assert.Throws<FormatException>(Sync).Message);
        // The catalog is checked before anything is downloaded.
        Assert.Empty(host.Asked());
    }

    [Theory]
    [InlineData("../run.sh")]
    [InlineData("/etc/run.sh")]
    [InlineData("a/../../../run.sh")]
    public void An_archive_that_leads_outside_is_refused(string name)
    {
        host.Publish("texts.zip", "dict", Archive("en.loc", name));
        Assert.StartsWith($"Failed to decompress {files.GetPath("dict", "texts.zip")}", Failure());
        // The good entry en.loc comes before the bad one in the archive, yet it must not be left
        // on disk either.
        Assert.Equal([files.GetPath("dict", "texts.zip")], Directory.GetFiles(files.GetPath(), "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void A_download_is_tried_three_times()
    {
        // The line has no file behind it, so each try ends with a 404.
        host.Catalog["gone"] = "1 gone.json dict";
        Assert.Equal("Failed to download gone.json", Failure());
        Assert.Equal(["gone.json", "gone.json", "gone.json"], host.Asked());
    }
}
