/*
 * Checks the server and its database on real folders: failed calls, cut or damaged files and
 * schema steps. Counter is handed to the server by its type and writes each call before it may
 * fail, so a write that was not undone would show in the next count. Several tests open the same
 * folder more than once, since what matters is what a later start finds. Each test deletes its
 * folder at its end.
 */
using Engine;
using Microsoft.Data.Sqlite;
using Quillfen.Network.Http;
using Server.Host;
using Server.Ports;

namespace Tests;

public class LocalServerTests
{
    /// <summary>Counts its calls in the database.</summary>
    sealed class Counter
    {
        readonly Database database;

        public Counter(Database database)
        {
            this.database = database;
            database.Prepare("counter", "create table calls (path text)");
        }

        [Serves("/count/")]
        HttpResponse Count(HttpRequest request)
        {
            // Written before the failure below, so that the failing call has something to undo.
            database.Execute("insert into calls values (?1)", request.Uri.AbsolutePath);
            if (request.Uri.AbsolutePath.EndsWith("fail")) throw new InvalidOperationException();
            return new(request, 200, HttpBody.Text($"{database.Query("select count(*) from calls", row => row.GetInt32(0))[0]}"));
        }
    }

    [Fact]
    public void A_call_that_fails_leaves_nothing_and_what_was_answered_is_kept()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        // The second start uses the same folder and goes on counting: the answers are 1 and 2
        // first, then 3 and 4. The failed call is missing from both.
        for (int start = 0; start < 2; start++)
        {
            int failures = 0;
            using var server = new LocalServer(TimeProvider.System, folder, new Random(1), typeof(Counter)) { Failed = _ => failures++ };
            HttpResponse Call(string path) => server.Answer(new(HttpMethod.Get, new($"http://localhost{path}")));

            Assert.Equal($"{start * 2 + 1}", Call("/count/once").Body!.AsText());
            Assert.Equal(500, Call("/count/fail").Status);
            Assert.Equal($"{start * 2 + 2}", Call("/count/a/second/time").Body!.AsText());
            Assert.Equal(404, Call("/elsewhere").Status);
            // An unknown path is answered with 404 and does not count as a failure.
            Assert.Equal(1, failures);
        }
        Directory.Delete(folder, true);
    }

    [Fact]
    public void A_database_whose_first_write_was_cut_opens_again()
    {
        var folder = Directory.CreateTempSubdirectory();
        string written = Path.Combine(folder.FullName, "written.db"), file = Path.Combine(folder.FullName, "server.db");
        using (var connection = new SqliteConnection($"Data Source={written};Pooling=false"))
        {
            connection.Open();
            using var write = connection.CreateCommand();
            // With a cache of one page SQLite has to write to the file before the commit. The
            // transaction stays open, so the copies below are a half-written database and the
            // rollback journal that belongs to it.
            write.CommandText = """
                pragma cache_size = 1; create table steps (feature text primary key, done integer not null);
                begin; create table cut (text text); insert into cut values (zeroblob(100000)); insert into cut values (zeroblob(100000))
                """;
            write.ExecuteNonQuery();
            foreach (string ending in (string[])["", "-journal"]) File.Copy(written + ending, file + ending);
        }
        // Opening rolls the unfinished transaction back: the table "cut" is gone, "steps" stays,
        // and nothing is reported as damage.
        using (var database = new Database(new(folder.FullName), new()))
            Assert.Equal(["steps"], database.Query("select name from sqlite_master where type = 'table'", row => row.GetString(0)));
        Assert.Empty(folder.GetFiles("*damage*"));
        folder.Delete(recursive: true);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void An_empty_database_is_damaged_once_a_game_has_visited_the_server(bool hadVisitor, int kept)
    {
        var folder = Directory.CreateTempSubdirectory();
        // The key file is the sign that a game has been here; without it an empty database passes
        // for a new one.
        if (hadVisitor) File.WriteAllText(Path.Combine(folder.FullName, ServerFolder.KeyFile), "key");
        for (int start = 0; start < 2; start++)
        {
            // The file is emptied before both starts, yet only one note may be left.
            File.WriteAllText(Database.FileIn(folder.FullName), ""); // A kill leaves it so, before the first table is written.
            new Database(new(folder.FullName), new()).Dispose();
        }
        Assert.Equal(kept, DatabaseDamage.ReadNote(folder.FullName).Count());
        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_database_with_a_damaged_count_of_steps_is_kept_and_a_new_one_begun()
    {
        var folder = Directory.CreateTempSubdirectory();
        // SQLite accepts text in an integer column, so this leaves a count that cannot be read as
        // a number when "shop" is prepared.
        using (var database = new Database(new(folder.FullName), new())) database.Execute("insert into steps values ('shop', 'two')");
        using (var database = new Database(new(folder.FullName), new())) database.Prepare("shop", "create table goods (name text)");
        // The database as a whole was set aside, not just the newest part in its journal.
        Assert.False(DatabaseDamage.ReadNote(folder.FullName).Single().IsNewestPart);
        folder.Delete(recursive: true);
    }

    [Fact]
    public void Each_feature_counts_its_own_schema_steps_under_a_name_of_its_own()
    {
        var folder = new ServerFolder(Directory.CreateTempSubdirectory().FullName);
        string[] steps = ["create table goods (name text)", "insert into goods values ('kite')"];
        using (var older = new Database(folder, new Turns())) older.Prepare("shop", steps);
        using (var newer = new Database(folder, new Turns()))
        {
            newer.Prepare("road", "create table claims (step text)");
            // Two steps are already done, so only the third may run; repeating the insert would
            // give a second kite. "road" was prepared in between and must not disturb the count of
            // "shop".
            newer.Prepare("shop", [.. steps, "alter table goods add column price integer default 3"]);
            Assert.Equal([("kite", 3)], newer.Query("select * from goods", row => (row.GetString(0), row.GetInt32(1))));
            Assert.Empty(newer.Query("select * from claims", row => row.GetString(0)));
            // A second list of steps under the same name is refused, as its table would otherwise
            // be taken for one already made.
            Assert.Throws<InvalidOperationException>(() => newer.Prepare("road", "create table seasons (number integer)"));
        }
        // The database has done three steps and this caller knows two, so it is refused as unfit
        // instead of being used with a newer schema.
        using (var older = new Database(folder, new Turns()))
            Assert.True(Assert.Throws<BlockedFileException>(() => older.Prepare("shop", steps)).IsUnfit);
        Directory.Delete(folder.Path, true);
    }
}
