/*
 * Checks the JSON data files, server.json and l10n.json for keys that nothing reads, for missing
 * texts, pictures and models, and for disagreements between them. Offenders reach Fine either as a
 * sequence or through the list of complaints, which gathers console messages and the findings of
 * Same, Known and Gapless. A complaint fails a test only once the list is handed to Fine, so that
 * call has to come after the work that may complain. xUnit makes a new instance for each test, so
 * the list starts empty and the console is heard only while that test runs.
 */
using System.Globalization;
using Engine;
using Halden.Art;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using Server.Content;

namespace Tests;

/// <summary>Holds the game's content against the game and against itself, and names every offender.</summary>
public sealed class ContentTests : IDisposable
{
    /// <summary>
    /// Parsed once and shared by the tests, which must therefore only read them. The top level
    /// holds one table of texts per language.
    /// </summary>
    static readonly JObject texts = (JObject)DataParser.ParseJson(File.ReadAllText(Assets.PathOf("l10n.json")));
    static readonly JObject rules = (JObject)DataParser.ParseJson(File.ReadAllText(Assets.PathOf("server.json")));

    readonly List<string> complaints = [];

    /// <summary>
    /// The event is static: without the matching removal in Dispose, this instance would go on
    /// hearing the messages of later tests.
    /// </summary>
    public ContentTests() => EngineConsole.Received += Hear;
    public void Dispose() => EngineConsole.Received -= Hear;

    void Hear(string text, string stackTrace, ConsoleLineKind kind) => complaints.Add(text);

    /// <summary>
    /// Puts each different offender on a line of its own, so that one run shows them together. The
    /// sequence is lazy and is run through just once, into the array.
    /// </summary>
    static void Fine(IEnumerable<string> offenders)
    {
        string[] found = [.. offenders.Distinct()];
        Assert.True(found.Length == 0, string.Join('\n', found));
    }

    /// <summary>
    /// Throws if no entry of DataFile.All has this name, or if two have.
    /// </summary>
    static JObject Data(string name) => DataFile.All.Single(file => file.Name == name).Json;

    /// <summary>All texts that stand under one of these keys.</summary>
    static IEnumerable<string> Named(JToken token, params string[] keys) =>
        token.SelectTokens("$..*").OfType<JValue>()
            .Where(value => value.Type == JTokenType.String && keys.Contains((value.Parent as JProperty)?.Name))
            .Select(value => (string)value!);

    [Fact]
    public void Every_key_and_value_is_understood()
    {
        // A file on disk that DataFile.All does not list fails here; otherwise its keys would go
        // unchecked.
        var onDisk = Directory.GetFiles(Assets.PathOf("data")).Select(Path.GetFileNameWithoutExtension);
        Assert.Equal(onDisk.Order(), DataFile.All.Select(file => file.Name).Order());
        // The records themselves are thrown away. What counts is what the parser says on the
        // console meanwhile, which Hear adds to the complaints, so this must run before they are
        // copied into Fine.
        foreach (var file in DataFile.All) file.Read(file.Json.ToString());
        // The steps of lessons have records of their own.
        Fine([.. complaints, .. DataFile.All.SelectMany(file => file.UnknownKeys()).Where(key => !key.Contains(".steps["))]);
    }

    [Fact]
    public void Every_rule_of_the_server_is_understood()
    {
        // The list of rule sections is taken from the content of a started server, so one is
        // started here just to ask it.
        using var server = new ServerAlone("2026-01-01");
        Fine([.. complaints, .. DataFile.UnknownRules(rules, server.Get<GameContent>())]);
    }

    [Fact]
    public void Every_text_exists_in_all_languages()
    {
        // Collects the keys that the data asks for, partly read from it and partly built from ids
        // and names; they are looked up in each language further down.
        var named = new List<string>();
        foreach (string file in new[] { "currency", "offers_showcase_layout", "slots", "chests" })
            named.AddRange(Named(Data(file), "desc", "name", "title_locale_key", "tooltip_text_key", "text_key", "desc_key"));
        foreach (string part in new[] { "shop", "special_offers", "missions" }) named.AddRange(Named(rules[part]!, "name", "title", "l10n_key"));
        // The mere presence of not_playable leaves a card out, even if its value is false.
        foreach (var card in Data("towers").PropertyValues().Concat(Data("spells").PropertyValues()).Where(card => card["not_playable"] is null))
        {
            // The id rocket, for example, asks for card_rocket_name and card_rocket_desc.
            named.AddRange([$"card_{card["id"]}_name", $"card_{card["id"]}_desc"]);
            named.AddRange(Named(card["properties"]!, "title", "text", "prefix", "suffix"));
            named.AddRange(card["properties"]!["features"]!.SelectMany(feature => new[] { (string)feature["name"]!, (string)feature["title"]! }));
        }
        named.AddRange(Data("leagues").Properties().Select(league => $"league_title_{league.Name}"));
        named.AddRange(Data("pve_regions").Properties().Select(region => $"region_{region.Name}"));
        named.AddRange(Data("map_meta").Properties().Select(arena => $"map_{arena.Name}"));
        named.AddRange(Data("biomes").Properties().Select(biome => biome.Name + "_name"));

        // The keys of all languages join the named ones, so a text that exists in only one
        // language is reported for the others. An empty text counts as missing.
        foreach (var (language, table) in texts)
            Fine(named.Concat(texts.PropertyValues().SelectMany(other => ((JObject)other).Properties().Select(text => text.Name)))
                .Where(key => string.IsNullOrEmpty((string?)table![key])).Select(key => $"{language} has no text {key}"));
        var english = texts["en-US"]!;
        var russian = texts["ru-RU"]!;
        // Relies on the loop above: it has already failed the test if a key of the English table
        // were missing in Russian, and Places can't take a missing text.
        Fine(((JObject)english).Properties()
            .Where(text => Places(text.Value) != Places(russian[text.Name]!))
            .Select(text => $"The languages differ in the places of {text.Name}"));

        // Sorted and without repeats, so a translation may move a place or use it twice. What
        // follows the name inside the braces counts: {0} and {0:N1} are different places.
        static string Places(JToken text)
        {
            var places = System.Text.RegularExpressions.Regex.Matches((string)text!, @"\{\w+[^}]*\}|%\w+%");
            return string.Join(' ', places.Select(place => place.Value).Order().Distinct());
        }
    }

    [Fact]
    public void Every_picture_exists()
    {
        string[] keys = ["icon", "mini_icon", "no_background", "icon_path", "opened_icon", "league_icon_path", "stage_preview"];
        // The blueprints have symbols as their keys and the previews stand under a key that is not
        // in the list above, so both are fetched by their paths.
        var slotSymbols = ((JObject)Data("slots")["client"]!["blueprints"]!).PropertyValues().Select(key => (string)key!);
        var previews = Data("biomes").PropertyValues().Concat(Data("map_meta").PropertyValues())
            .Select(place => (string)place["client"]!["preview"]!);
        var named = DataFile.All.SelectMany(file => Named(file.Json, keys))
            .Concat(Named(rules, "icon", "character")).Concat(slotSymbols).Concat(previews);
        Fine(named.Where(key => !Exists(key)));

        // The kind of sprite that Find returns decides which file must exist: .svg for a vector
        // icon, .png for a picture.
        static bool Exists(string key) => Sprites.Find(key) switch
        {
            VectorIcon => File.Exists(Assets.PathOf(key + ".svg")),
            Picture => File.Exists(Assets.PathOf(key + ".png")),
            _ => !key.StartsWith("cards/"), // There a plain one stands in for a picture that is missing.
        };
    }

    [Fact]
    public void Every_model_exists()
    {
        // Towers, spells and pawns need a figure under their own name, while the effects that the
        // data mentions need a template.
        var things = new[] { "towers", "spells", "pawns" }.SelectMany(file => Data(file).Properties().Select(thing => thing.Name));
        var effects = new[] { "towers", "spells", "pawns", "comeback", "buffs" }.SelectMany(file => Named(Data(file), "blueprint", "effect_blueprint", "mark"));
        Fine(things.Except(Figures.Ids).Concat(effects.Where(effect => !Template.Exists(effect))));
    }

    /// <summary>
    /// Most checks here only add to the complaints, and the last line reports them together. A
    /// missing key or a value of the wrong kind can still throw and end the test early.
    /// </summary>
    [Fact]
    public void The_files_agree_with_each_other()
    {
        // Throws if a tower and a spell, or two of the same file, share an id.
        var cards = Data("towers").PropertyValues().Concat(Data("spells").PropertyValues())
            .Where(card => card["not_playable"] is null)
            .ToDictionary(card => (string)card["id"]!);
        var deck = Texts(rules, "new_player.deck[*]");
        if (deck.Distinct().Count() != 16) complaints.Add("The first deck needs 16 different cards");

        // Each card comes with the first deck or from the road, and says at which rating.
        var unlocks = Data("trophy_road").PropertyValues()
            .SelectMany(step => step.SelectTokens("$..[?(@.type == 'card_unlock')]")
                .Select(item => (Card: (string)item["item"]!, Rating: (int)step["reqs"]![0]!["count"]!)))
            .ToArray();
        // Same counts repeats, so a card that is both in the first deck and on the road fails here
        // just like one that can't be had at all.
        Same("The cards and the ways to get them", cards.Keys, deck.Concat(unlocks.Select(unlock => unlock.Card)));
        // A card without a first requirement gives null, which differs from any rating and is
        // reported too.
        foreach (var (card, rating) in unlocks)
            if ((int?)cards[card].SelectToken("reqs[0].count") != rating) complaints.Add($"{card} opens at {rating}, but its reqs say something else");
        // An id in the deck that is no playable card is passed over, since the comparison above
        // has already named it.
        complaints.AddRange(deck.Where(card => cards.GetValueOrDefault(card)?["reqs"]!.Any() == true)
            .Select(card => $"{card} is in the first deck, but its reqs lock it"));

        // Id and rating are joined into one text, so that a right rating at the wrong league shows
        // as a difference.
        Same("The leagues' ratings",
            rules["leagues"]!.Select(league => $"{league["id"]} {league["from"]}"),
            Data("leagues").Properties().Select(league => $"{league.Name} {league.Value["reqs"]![0]!["count"]}"));
        // An offer may have several places in the layout, hence Distinct on that side only; in the
        // rules each ident must be unique.
        Same("The offers and their places",
            Texts(rules, "shop.*[*].ident").Concat(Texts(rules, "special_offers.offers[*].ident")),
            Texts(Data("offers_showcase_layout"), "$..offer_idents[*]").Distinct());

        var spins = rules["slots"]!["chances_in_1000"]!;
        if (spins.Sum(line => (int)line["chance"]!) != 1000) complaints.Add("The chances of the toy machine do not add up to 1000");
        var linePatterns = ((JObject)Data("slots")["line_patterns"]!).Properties();
        var jackpotPatterns = ((JObject)Data("slots")["jackpot_patterns"]!).Properties();
        Same("The patterns of the toy machine",
            Texts(rules, "slots.chances_in_1000[*].pattern").Where(pattern => pattern != ""),
            linePatterns.Concat(jackpotPatterns).Select(pattern => pattern.Name));
        foreach (var (language, words) in texts)
        {
            // Takes what stands before the first percent sign of each line and turns it into parts
            // of a thousand: "2,5% ..." becomes 2.5 and then 25. The lines must follow the order
            // of the chances in the rules, and decimal keeps the comparison exact.
            var percents = ((string)words!["slots_odds"]!).Split('\n').Select(line => line.Split('%')[0].Replace(',', '.'));
            var told = percents.Select(percent => 10 * decimal.Parse(percent, CultureInfo.InvariantCulture));
            if (!told.SequenceEqual(spins.Select(line => (decimal)line["chance"]!))) complaints.Add($"slots_odds tells other chances in {language}");
        }

        // The smallest maximum found in the settings is the limit, so a card has to be affordable
        // under each of them.
        int fullMana = Data("settings").SelectTokens("$..max_mana").Min(mana => (int)mana);
        complaints.AddRange(cards.Values.Where(card => (int)card["required_mana"]! > fullMana)
            .Select(card => $"{card["id"]} costs more than the {fullMana} mana that a player can have"));

        // A league's own entry is the first of its steps.
        var road = Data("trophy_road").Properties().OrderBy(step => (int)step.Value["client"]!["stage_order"]!).ToArray();
        // Compares each step with the one after it; equal ratings are allowed.
        foreach (var (step, next) in road.Zip(road.Skip(1)))
            if (RatingOf(next) < RatingOf(step)) complaints.Add($"{next.Name} stands behind {step.Name} on the trophy road, but comes earlier");
        // A step belongs to the last league whose rating it has reached: with leagues from 0, 300
        // and 600, a step at 450 belongs to the second. This needs the leagues in the rules to
        // stand in rising order.
        Same("The leagues of the trophy road's steps",
            road.Select(step => $"{step.Name}: {step.Value["league"]}"),
            road.Select(step => $"{step.Name}: {rules["leagues"]!.Last(league => (int)league["from"]! <= RatingOf(step))["id"]}"));

        var playerLevels = (JObject)Data("player_level")["levelup"]!;
        Gapless("player_level", playerLevels, 1);
        // The ranges must join without gaps, from 0 on: [0, 100] may be followed by [100, 300],
        // but not by [101, 300] or [100, 100]. After a complaint the count goes on from the faulty
        // range's end.
        int end = 0;
        foreach (var (level, values) in playerLevels)
        {
            int[] range = [.. values!["exprange"]!.Select(exp => (int)exp)];
            if (range[0] != end || range[1] <= end) complaints.Add($"The experience of player level {level} does not go on from {end}");
            end = range[1];
        }
        var prices = Data("card_prices");
        // The prices are listed by the level that is bought: a rarity which starts at level 3
        // needs entries 4, 5, 6 and so on.
        foreach (var (rarity, levels) in (JObject)prices["levelup"]!)
            Gapless($"card_prices of {rarity}", (JObject)levels!, (int)prices["start_levels"]![rarity]! + 1);

        // Each entry repeats its key as its id, or as map_id where it has no id.
        foreach (string file in new[] { "towers", "spells", "pawns", "buffs", "missions", "maps" })
            Same($"The keys and ids of {file}",
                Data(file).Properties().Select(entry => entry.Name),
                Data(file).PropertyValues().Select(entry => (string)(entry["id"] ?? entry["map_id"])!));

        var summoned = Texts(Data("towers"), "$..pawn_def").Concat(Texts(Data("spells"), "$..pawns[*]"));
        // Three levels down in the waves are groups whose property names are the ids of units.
        var inWaves = Data("waves").SelectTokens("*.*.*")
            .SelectMany(group => ((JObject)group).Properties().Select(unit => unit.Name));
        Known("unit", summoned.Concat(inWaves), Data("pawns"));
        var buffs = Texts(Data("towers"), "$..buff_defs[*]").Concat(Texts(Data("spells"), "$..buff_defs[*]"));
        Known("buff", buffs, Data("buffs"));
        Known("map with waves", Texts(Data("pve_regions"), "*.maps[*].map_id"), Data("waves"));
        Known("map", Texts(Data("missions"), "*.map_id").Concat(Data("map_meta").Properties().Select(arena => arena.Name)), Data("maps"));
        Known("tower", ["tower_666_wave"], Data("towers"));
        Known("chest", Texts(rules, "match.chests_in_turn[*]"), Data("chests"));
        Fine(complaints);
    }

    /// <summary>
    /// Reads only the first requirement, so the rating has to stand first in reqs.
    /// </summary>
    static int RatingOf(JProperty step) => (int)step.Value["reqs"]![0]!["count"]!;

    /// <summary>
    /// A path that matches nothing gives an empty sequence, not an error.
    /// </summary>
    static IEnumerable<string> Texts(JToken json, string path) => json.SelectTokens(path).Select(token => (string)token!);

    /// <summary>
    /// Order does not matter, but repeats do. If the list after the colon is empty, the two sides
    /// differ only in how often an entry occurs.
    /// </summary>
    void Same(string what, IEnumerable<string> some, IEnumerable<string> others)
    {
        string[] first = some.Order().ToArray();
        string[] second = others.Order().ToArray();
        if (!first.SequenceEqual(second)) complaints.Add($"{what} differ: {string.Join(", ", first.Except(second).Concat(second.Except(first)))}");
    }

    /// <summary>
    /// Looks in one direction only: entries of the table that nobody names are fine.
    /// </summary>
    void Known(string kind, IEnumerable<string> names, JObject table) =>
        complaints.AddRange(names.Where(name => !table.ContainsKey(name)).Select(name => $"There is no {kind} {name}"));

    /// <summary>
    /// The numbers are not sorted first, so they must also stand in rising order in the file. With
    /// first 4 and three levels, only 4, 5, 6 passes.
    /// </summary>
    void Gapless(string what, JObject levels, int first)
    {
        var numbers = levels.Properties().Select(level => int.Parse(level.Name));
        if (!numbers.SequenceEqual(Enumerable.Range(first, levels.Count))) complaints.Add($"There are gaps in {what}");
    }
}
