/*
 * Pairs each data file with the record types it is parsed into, and finds the JSON keys that no
 * member of those records asks for. The search walks through JSON and types side by side: one
 * overload of Unknown deals with arrays, dictionaries and the choice of a record, the other
 * matches an object's keys with the members, and they call each other down to the plain values.
 * Members are known by their DataName attributes, read by reflection. The same walk serves
 * server.json, with the sections of a started server in place of the records.
 */
using System.Reflection;
using Engine;
using Halden.Cards.Chests;
using Halden.Cards.Rewards;
using Halden.Combat.Arenas;
using Halden.Combat.Biomes;
using Halden.Combat.Buffs;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Data.Cards;
using Halden.Data.Profile;
using Halden.Data.Settings;
using Halden.Data.Wallet;
using Halden.Guilds;
using Halden.Progression.Leagues;
using Halden.Progression.TrophyRoad;
using Halden.Pve;
using Halden.Pve.Waves;
using Halden.Scenarios;
using Halden.Services.Ads;
using Halden.Shops.Exchanger;
using Halden.Shops.Offers;
using Halden.Shops.PvpShop;
using Halden.Shops.SlotMachine;
using Halden.SignIn.Payments;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Server.Content;

namespace Tests;

/// <summary>A data file of the game with the records that are made of it.</summary>
sealed record DataFile(string Name, params Type[] Records)
{
    static readonly DataParser parser = new();

    /// <summary>
    /// Making this list loads all the files, so one that is missing or broken fails at the first
    /// use of the type. Where a file has two records, a key is unknown only if neither reads it.
    /// </summary>
    public static readonly DataFile[] All =
    [
        Table<CardData>("towers"),
        Table<SpellData>("spells"),
        Table<PawnData>("pawns"),
        Table<BuffDef>("buffs"),
        new("card_prices", typeof(CardLevelPriceData)),
        new("player_level", typeof(PlayerLevelData)),
        Table<CurrencyData>("currency"),
        new("settings", typeof(ServerSettingsData)),
        new("monetization", typeof(AdvertData), typeof(OffersCommonData)),
        new("offers_showcase_layout", typeof(ShopOffersLayoutData)),
        new("slots", typeof(SlotsData)),
        new("exchange", typeof(ExchangeData)),
        new("pvp_shop", typeof(PvpShopEventsData)),
        new("comeback", typeof(ComebackData)),
        new("currency_symbols_map", typeof(CurrencySymbolsData)),
        new("guilds", typeof(GuildConfigData)),
        Table<ChestsData>("chests"),
        Table<RewardData>("rewards"),
        Table<LeagueData>("leagues"),
        Table<PvpRoadStepData>("trophy_road"),
        Table<MapData>("maps"),
        Table<ArenaData>("map_meta"),
        Table<BiomeData>("biomes"),
        Table<PveRegionData>("pve_regions"),
        Table<WaveSettingData>("waves"),
        Table<MissionData>("missions"),
        new("tutorials", typeof(TutorialsData)),
    ];

    public JObject Json { get; } = (JObject)DataParser.ParseJson(File.ReadAllText(Assets.PathOf($"data/{Name}.json")));

    /// <summary>
    /// For files whose top level maps names to records: those names are then taken as dictionary
    /// keys and not looked up among the members.
    /// </summary>
    static DataFile Table<T>(string name) => new(name, typeof(Dictionary<string, T>));

    /// <summary>Makes the records; what can't be read is said on the console.</summary>
    public void Read(string text)
    {
        var json = DataParser.ParseFile($"{Name}.json", text);
        // Buffs take a path of their own because they are parsed with parseWithType.
        if (Name == "buffs") parser.ParseDictionary<string, BuffDef>(json, parseWithType: true);
        else foreach (var record in Records) parser.ParseData(json, record);
    }

    /// <summary>The keys that no record reads.</summary>
    public IEnumerable<string> UnknownKeys() =>
        Records.Select(record => Unknown(Json, record, Name)).Aggregate((some, others) => some.Intersect(others));

    /// <summary>The keys of server.json that no feature reads.</summary>
    /// <param name="content">That of a server which has started.</param>
    public static IEnumerable<string> UnknownRules(JObject rules, GameContent content)
    {
        (string Path, Type Type)[] read =
            [.. Members(typeof(ServerRules)), .. content.Sections.Select(section => (section.Key.Replace('/', '.'), section.Value))];
        // A section claims the first part of its path: one at shop.daily is enough for shop to
        // count as read.
        var unread = rules.Properties().Select(rule => rule.Name).Except(read.Select(section => section.Path.Split('.')[0]));
        // A section that is absent from the rules gives null here, and Unknown finds nothing in
        // it.
        var unknown = read.SelectMany(section => Unknown(rules.SelectToken(section.Path)!, section.Type, section.Path));
        // A section inside another one is unknown to the outer record. If match and match.bots
        // were both sections, the walk through match would report match.bots, so the sections' own
        // paths are taken out again.
        return unread.Concat(unknown).Except(read.Select(section => section.Path)).Select(key => $"server.{key}");
    }

    static IEnumerable<string> Unknown(JToken token, Type kind, string path)
    {
        // The index goes into the path, so that a report points to the very item.
        if (token is JArray array && ElementOf(kind) is { } element) return array.SelectMany((item, index) => Unknown(item, element, $"{path}[{index}]"));
        // A plain value has no keys to check; whether it fits its type shows when Read parses it.
        if (token is not JObject json) return [];
        if (kind.IsGenericType && kind.GetGenericTypeDefinition() == typeof(Dictionary<,>))
            return json.Properties().SelectMany(entry => Unknown(entry.Value, kind.GenericTypeArguments[1], $"{path}.{entry.Name}"));
        // For an abstract type the JSON's own type entry picks the record. If that names no known
        // type, the members of the abstract one are used.
        if (kind.IsAbstract && parser.GetTypeByString((string?)json["type"] ?? "") is { } named) kind = named;
        // The type entry is always accepted, as it may have served to pick the record.
        var members = Members(kind).Append(("type", typeof(string))).ToArray();
        // Only the added entry means that the record has no DataName members to compare with, so
        // nothing below it is reported.
        return members.Length == 1 ? [] : Unknown(json, members, path);
    }

    static IEnumerable<string> Unknown(JObject json, (string Key, Type Type)[] members, string path)
    {
        foreach (var (name, value) in json)
        {
            string place = $"{path}.{name}";
            // A member key may reach into nested objects: for the name client, the member
            // client/icon is carried down as icon and matched one level deeper.
            var inner = members.Where(member => member.Key.StartsWith(name + "/")).Select(member => (member.Key[(name.Length + 1)..], member.Type)).ToArray();
            // Without a match this is the default tuple, whose Type is null.
            var found = members.FirstOrDefault(member => member.Key == name).Type;
            // A key is unknown until a member claims it. A member that takes the whole value goes
            // before those that reach inside it.
            IEnumerable<string> unknown = [place];
            if (found is not null) unknown = Unknown(value!, found, place);
            else if (inner.Length > 0 && value is JObject nested) unknown = Unknown(nested, inner, place);
            foreach (string key in unknown) yield return key;
        }
    }

    static Type? ElementOf(Type kind) => kind.IsArray ? kind.GetElementType() : kind.IsGenericType ? kind.GenericTypeArguments[0] : null;

    /// <summary>
    /// Fields and properties count whether public or not, but reflection leaves out the private
    /// ones of base classes.
    /// </summary>
    static IEnumerable<(string, Type)> Members(Type record)
    {
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var field in record.GetFields(all))
            if (field.GetCustomAttribute<DataNameAttribute>() is { } name) yield return (name.Key, field.FieldType);
        foreach (var property in record.GetProperties(all))
            if (property.GetCustomAttribute<DataNameAttribute>() is { } name) yield return (name.Key, property.PropertyType);
    }
}
