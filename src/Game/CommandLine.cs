/*
 * Reads the program's arguments into a dictionary, checked against a table of known switches, and
 * offers them as properties. The constructor does all the checking: first names and values, then
 * the server's address, then the map, since the later steps read what the first has stored.
 * Whatever is wrong ends in a UsageException, which the main program prints before it exits with
 * its code for wrong usage. Even --help is answered only when the rest of the line is right.
 */
using Engine;
using Halden.Tools.MapGenerator;
using Server.Ports;

namespace Game;

/// <summary>What the program was started with. A new switch needs a row in the table and a property that reads it.</summary>
sealed class CommandLine
{
    /// <summary>
    /// A row with a null Value is a plain flag; any other row takes the next argument. The help
    /// lists the rows in this order.
    /// </summary>
    static readonly Switch[] switches =
    [
        new("--data", "FOLDER", "keeps the player's files and the log there; another folder is another player"),
        new("--server", "ADDRESS", $"uses that server in place of {ServerProcess.Address}"),
        new("--scene", "NAME", "shows a prepared scene in place of the game: battlefield or map_generator"),
        new("--map", "NAME", "with --scene map_generator: takes the settings and waves of that map, such as survival_3"),
        new("--skip-lessons", null, "marks the player's lessons as done, so that the game begins with the plain menu"),
        new("--developer", null, "developer mode: the console (F12) and its cheats, with a server and a player of their own"),
        new("--serve", null, "runs the server alone, without a window"),
        new("--until-left", null, "with --serve: ends soon after the last player has left"),
        new("--remind", null, "delivers the player's reminders without a window, and ends after the last"),
        new("--verbose", null, "prints the whole log, not just warnings and errors"),
        new("logs", "FILE", "writes the game's log into that file as well"), // LogController reads it.
        new("--help", null, "prints this list"),
    ];

    /// <summary>
    /// A flag is stored with a null value, so flags are read with ContainsKey and values with
    /// GetValueOrDefault.
    /// </summary>
    readonly Dictionary<string, string?> given = [];

    /// <exception cref="UsageException">A switch is unknown, or its value is missing or bad.</exception>
    public CommandLine(params string[] arguments)
    {
        var left = new Queue<string>(arguments);
        while (left.TryDequeue(out string? name))
        {
            var known = Array.Find(switches, row => row.Name == name) ?? throw new UsageException($"Unknown switch \"{name}\".");
            // "--data saves --verbose" stores "saves" for the first and null for the second. When
            // a switch is repeated, the last value wins.
            given[name] = known.Value == null ? null : TakeValue(known, left);
        }
        // Read only after the loop, so --developer counts wherever it stands on the line.
        var address = given.GetValueOrDefault("--server") is { } text ? ParseAddress(text) : ServerProcess.AddressFor(IsDeveloperMode);
        if (IsDeveloperMode && address.IsLoopback && address.Port == ServerProcess.Address.Port)
            throw new UsageException($"Port {address.Port} is the ordinary server's: --developer needs another.");
        Server = new(address, IsDeveloperMode);
        if (Map != null) CheckMap();
    }

    /// <summary>
    /// Pads the usage to 18 columns: "--server ADDRESS" has 16 and gets two spaces. A usage of 18
    /// or more would run into its meaning.
    /// </summary>
    public static string Help => "Switches of the game:" + string.Concat(switches.Select(row => $"\n  {row.Usage,-18}{row.Meaning}"))
        + $"\nEach port of this machine has a game of its own. Whoever starts the server there keeps it in \"{ServerProcess.FolderAt("PORT")}\".";

    public ServerProcess Server { get; }
    public string Data => given.GetValueOrDefault("--data") ?? PlayerFolder.UsualPlace(IsDeveloperMode ? "Brindle developer" : "Brindle");
    public string? Scene => given.GetValueOrDefault("--scene");
    public string? Map => given.GetValueOrDefault("--map");
    public bool SkipsLessons => given.ContainsKey("--skip-lessons");
    /// <summary>
    /// The main program asks for help first, then this, then Reminds, so --serve together with
    /// --remind only serves.
    /// </summary>
    public bool Serves => given.ContainsKey("--serve");
    public bool Reminds => given.ContainsKey("--remind");
    public bool EndsWhenLeft => given.ContainsKey("--until-left");
    public bool IsDeveloperMode => given.ContainsKey("--developer");
    public bool IsVerbose => given.ContainsKey("--verbose");
    public bool WantsHelp => given.ContainsKey("--help");

    void CheckMap()
    {
        // Without --scene the name is null, so that is refused here too.
        if (Scene != RandomMapView.SceneName) throw new UsageException($"--map needs --scene {RandomMapView.SceneName}.");
        if (!File.Exists(Assets.PathOf($"map_generator/{Map}.json"))) throw new UsageException($"There are no settings for a map \"{Map}\".");
    }

    static string TakeValue(Switch known, Queue<string> left)
    {
        // An empty argument or one that begins with "--" is no value, so "--data --verbose" is
        // reported instead of making a folder of that name. A single dash is accepted.
        bool hasValue = left.TryDequeue(out string? value) && value != "" && !value.StartsWith("--");
        return hasValue ? value! : throw new UsageException($"A value is missing: {known.Usage}.");
    }

    static Uri ParseAddress(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && address is { Scheme: "http" or "https", Port: > 0 }
            ? address
            : throw new UsageException($"\"{text}\" is not an address like {ServerProcess.Address}.");

    /// <param name="Value">What the help calls the argument that follows; null when none does.</param>
    sealed record Switch(string Name, string? Value, string Meaning)
    {
        /// <summary>
        /// Without a value the text would end in a space, which TrimEnd removes.
        /// </summary>
        public string Usage => $"{Name} {Value}".TrimEnd();
    }
}

/// <summary>The command line is wrong; the message says how, in one line.</summary>
sealed class UsageException(string message) : Exception(message);
