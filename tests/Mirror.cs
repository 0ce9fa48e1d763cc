/*
 * Reads the same facts from the client's services and the server's stores, and reports those that
 * disagree. The methods for single areas, such as Wallet or Decks, turn their part into Pairs of a
 * subject and two values; Differences keeps the unequal ones as text and AssertNone fails with
 * them. Lists and keyed collections become sorted or described strings first, because arrays would
 * be compared by reference. Two entry points share this path: one for what a player owns, one for
 * road, survival and guild.
 */
using System.Reflection;
using Engine;
using Halden.Combat.Arenas;
using Halden.Common;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Data.Flags;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Guilds;
using Halden.Progression.TrophyRoad;
using Halden.Pve;
using Newtonsoft.Json.Linq;
using Server.Content;
using Server.Guilds;
using Server.Host;
using Server.Players;
using Server.Progression;
using Server.Survival;

namespace Tests;

/// <summary>Compares what the client believes its player owns with the server's record.</summary>
static class Mirror
{
    /// <summary>Fails with a line for each difference. The client counts rewards when it shows them: take them first.</summary>
    /// <param name="id">Needed only after <see cref="SignedIn.Enter"/>, where the client does not learn who it is.</param>
    public static void AssertMirrorsServer(this HeadlessGame game, PlayerId? id = null) => AssertNone(game.DifferencesFromServer(id));

    /// <summary>Lines such as "wallet Soft: client 240, server 200".</summary>
    public static string[] DifferencesFromServer(this HeadlessGame game, PlayerId? id = null)
    {
        var client = game.App.Scope;
        var server = game.Server!;
        var player = server.Get<PlayerStore>().Get(id ?? client.Get<UserController>().UserId);
        Pair[] pairs =
        [
            .. Wallet(client, server, player), .. Cards(client, server, player), .. Profile(client, server, player),
            .. Decks(client, server, player), .. Flags(client, server, player), .. Unlocked(client, server, player),
        ];
        return Differences(pairs);
    }

    /// <summary>The same for the road, survival and the guild, of which only a game that went through its start knows.</summary>
    public static void AssertMirrorsProgress(this HeadlessGame game)
    {
        var (client, server, player) = (game.App.Scope, game.Server!, game.Self());
        Pair[] pairs = [Road(client, server, player), .. Survival(client, server, player), Guild(client, server, player)];
        AssertNone(Differences(pairs));
    }

    /// <summary>
    /// Compares boxed values by type as well as content: an int 5 and a long 5 would differ, so
    /// both sides of a Pair must have the same type. Two nulls are equal.
    /// </summary>
    static string[] Differences(Pair[] pairs) =>
        [.. pairs.Where(pair => !Equals(pair.Client, pair.Server)).Select(pair => pair.ToString())];

    static void AssertNone(string[] differences)
    {
        if (differences.Length > 0) Assert.Fail($"Client and server differ:\n{string.Join('\n', differences)}");
    }

    static Pair Road(Scope client, LocalServer server, PlayerId player)
    {
        // Flattens the rewards of the leagues into one sequence, whose keys are compared with the
        // claims that the server stored for the player.
        var steps = client.Get<TrophyRoadService>().GetSteps().SelectMany(league => league.Rewards);
        var taken = steps.Where(step => step.Value.Taken).Select(step => step.Key);
        return new("road", List(taken), List(server.Get<RoadClaims>().Of(player)));
    }

    static IEnumerable<Pair> Survival(Scope client, LocalServer server, PlayerId player)
    {
        var survival = client.Get<PveService>();
        // Without a saved match on either side both values are null, which counts as equal.
        yield return new("saved siege", survival.GetRawSavedMatch()?.regionId, server.Get<SavedMatchStore>().Find(player)?.RegionId);
        // The server's regions lead the loop, so the client must know each of them, and a region
        // that the client alone knows gives no line.
        foreach (var region in server.Get<RegionStore>().All(player))
        {
            var known = survival.GetRegion(region.RegionId)!;
            yield return new($"{region.RegionId} open", known.IsOpened, region.IsOpen);
            yield return new($"{region.RegionId} stars", known.Stars, region.Stars);
        }
    }

    static Pair Guild(Scope client, LocalServer server, PlayerId player)
    {
        var known = client.Get<GuildService>().GetUserGuild();
        var stored = server.Get<GuildStore>().Of(player);
        // Tuples compare name and size together, so one line reports both. A player without a
        // guild gives (null, null) on both sides.
        return new("guild", (known?.Name, known?.MembersNumber), (stored?.Name, stored?.Size));
    }

    /// <summary>
    /// Walks the whole enum and not the stored balances, so a currency that one side has and the
    /// other never recorded is compared too.
    /// </summary>
    static IEnumerable<Pair> Wallet(Scope client, LocalServer server, Player player) =>
        Enum.GetValues<CurrencyTypeEnum>().Select(currency => new Pair($"wallet {currency}",
            client.Get<WalletController>().GetMoney(currency), server.Get<WalletStore>().Count(player.Id, currency)));

    static IEnumerable<Pair> Cards(Scope client, LocalServer server, Player player)
    {
        var cards = client.Get<UserCardsController>();
        foreach (var card in server.Get<CardStore>().All(player.Id))
        {
            var id = new CardId(card.Card);
            yield return new($"{card.Card} level", cards.GetCardLevel(id), card.Level);
            yield return new($"{card.Card} copies", cards.GetCardExp(id), card.Exp);
            // The client has one answer where the server has two facts: a card that is open but
            // still at level 0 counts as locked.
            yield return new($"{card.Card} locked", cards.IsCardLocked(id), !card.IsOpen || card.Level == 0);
        }
    }

    static IEnumerable<Pair> Profile(Scope client, LocalServer server, Player player)
    {
        var user = client.Get<UserController>();
        yield return new("nickname", user.Nickname, player.Nickname);
        yield return new("experience", user.GetUserTotalExp(), server.Get<Rewards>().ExpOf(player));
        yield return new("level", user.Level, player.Level);
        yield return new("rating", user.Rating, player.Rating);
        yield return new("best rating", user.MaxRating, player.MaxRating);
        yield return new("fallproof rating", user.FallproofRating, player.FallproofRating);
    }

    static IEnumerable<Pair> Decks(Scope client, LocalServer server, Player player)
    {
        // Decks are matched by id, so their order does not matter and a deck missing on one side
        // is reported. Describe joins the slots and trims commas at the end: "a", "b" and two
        // empty slots give "a,b,,", then "a,b". A gap in the middle stays visible.
        return ByKey("deck",
            client.Get<DeckService>().GetDecks().ToDictionary(deck => deck.Id, deck => Describe(deck.Name, deck.Cards)),
            server.Get<DeckStore>().All(player.Id).ToDictionary(deck => deck.id, deck => Describe(deck.name, deck.cards)));

        // The server stores no slots for a deck that was never edited.
        static string Describe(string name, CardId[] slots) =>
            $"'{name}' [{string.Join(',', slots.Select(card => card.Value)).TrimEnd(',')}]";
    }

    static IEnumerable<Pair> Flags(Scope client, LocalServer server, Player player)
    {
        // The controller answers for one flag at a time, which would hide those that the server never got.
        var field = typeof(FlagsController).GetField("flags", BindingFlags.Instance | BindingFlags.NonPublic)!;
        // Reads a private field by its name and exact type: renaming it or changing the
        // dictionaries in FlagsController breaks this line at run time, not when compiling.
        var sections = (Dictionary<string, Dictionary<string, bool>>)field.GetValue(client.Get<FlagsController>())!;
        // Flattens both levels into keys such as "section/key" with "True" or "False" as text, the
        // same form that the stored flags get below.
        var flags = sections.SelectMany(section => section.Value, (section, flag) => ($"{section.Key}/{flag.Key}", $"{flag.Value}"));
        var stored = server.Get<FlagStore>().All(player.Id).Select(flag => ($"{flag.Section}/{flag.Key}", $"{flag.Value}"));
        return ByKey("flag", flags.ToDictionary(), stored.ToDictionary());
    }

    static IEnumerable<Pair> Unlocked(Scope client, LocalServer server, Player player)
    {
        var unlocks = server.Get<Unlocks>();
        // Takes the arena names from the server's content and asks the client about each one, so
        // the client must know them all.
        var arenas = server.Get<GameContent>().Parse("map_meta").Properties().Select(arena => arena.Name);
        var allowed = arenas.Where(arena => client.Get<ArenaService>().GetArena(arena)!.IsAllowed);
        string[] biomes = client.Get<UserController>().GetSelfProfileModel().AllowedBiomeIds;
        yield return new("arenas", List(allowed), List(unlocks.Of(player, RewardTypeEnum.ArenaUnlock)));
        yield return new("biomes", List(biomes), List(unlocks.Of(player, RewardTypeEnum.BiomeUnlock)));
    }

    /// <summary>
    /// Sorts the names so that two sides with another order still match: "b", "a" becomes "[a,b]".
    /// Repeated names are kept, so an entry stored twice shows up as a difference.
    /// </summary>
    static string List(IEnumerable<string> names) => $"[{string.Join(',', names.Order())}]";

    /// <summary>
    /// Goes through the keys of both sides. One that a side lacks gives null there, so a flag known
    /// to the client alone prints as "client True, server none".
    /// </summary>
    static IEnumerable<Pair> ByKey(string subject, Dictionary<string, string> client, Dictionary<string, string> server) =>
        client.Keys.Union(server.Keys)
            .Select(key => new Pair($"{subject} {key}", client.GetValueOrDefault(key), server.GetValueOrDefault(key)));

    sealed record Pair(string Subject, object? Client, object? Server)
    {
        public override string ToString() => $"{Subject}: client {Client ?? "none"}, server {Server ?? "none"}";
    }
}
