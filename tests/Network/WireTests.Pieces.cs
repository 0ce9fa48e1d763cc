/*
 * Holds sample values that several wire messages share, mostly as pairs: a property that builds
 * the object and a constant with the JSON it corresponds to. The dictionary maps a name in angle
 * brackets to such JSON, so an expected message can say <board> instead of repeating it. Both
 * halves of a pair must be changed together. The samples are properties and methods, not static
 * fields, so the tables in other parts of the class can use them whatever order static fields are
 * initialised in.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Guilds;
using Halden.InGameEvents;
using Halden.Match.Commands;
using Halden.Shops.Offers;
using Quillfen.Stratum.Data;

namespace Tests;

// What several messages hold.
public sealed partial class WireTests
{
    /// <summary>By the names that stand for them in the messages.</summary>
    static readonly Dictionary<string, string> pieces = new()
    {
        ["<board>"] = boardJson,
        ["<event>"] = eventJson,
        ["<guild>"] = guildJson,
        ["<offer>"] = offerJson,
        ["<special offer>"] = specialOfferJson,
        ["<tower>"] = towerJson,
        ["<version>"] = App.Version,
    };

    /// <summary>
    /// The part after the bar does not appear everywhere: towerJson has "kettle|3", while boardJson
    /// and the commands that name this card have "kettle".
    /// </summary>
    static CardId Kettle => new("kettle|3");
    static CardId Spark => new("spark");
    static OnMatchCreatedCommand.Backend Backend => new() { host = "eu.lobby", id = "lobby-1" };
    static UserBiomeData Biomes => new() { activeBiomeId = "biome_snow", allowedBiomeIds = ["biome_forest"] };

    /// <summary>
    /// The numbers all differ, so two swapped fields would show. Several names differ between the
    /// halves: icon is "avatar", membersNum is "members_count".
    /// </summary>
    static GuildData Guild => new() { icon = "owl", guildId = 51, name = "Owls", membersNum = 12, maxMembers = 30, minRating = 300, ownerId = 7 };
    const string guildJson = """
        {"avatar": "owl", "guild_id": 51, "guild_name": "Owls", "members_count": 12, "max_members": 30, "min_rating": 300, "owner_id": 7}
        """;

    /// <summary>
    /// The counterpart of what Fill sets: TopLeague is "top_league", Inactive is "on_cooldown", and
    /// the users of the payload are "last_top_league_users".
    /// </summary>
    const string eventJson = """
        {"ident": "top_league", "status": "on_cooldown", "next_start": 1893456005, "end_time": 1893456006, "payload": {"last_top_league_users": [7, 8]}}
        """;

    /// <summary>
    /// The three items differ in source ("store", "a", "b"), which tells contents, price and
    /// rewards apart in the JSON.
    /// </summary>
    static ShopOneOfferData Offer => new()
    {
        product = "gems", productId = "gems.0.99", contents = [Item(RewardTypeEnum.Currency, "hard", 70, "store")], id = "gems_1", adActionId = "shop_film",
        isSold = true, discount = 30, price = [Item(RewardTypeEnum.Currency, "soft", 120, "a")], rewards = [Item(RewardTypeEnum.Chest, "oak", 2, "b")],
        type = ShopOneOfferData.OfferType.Special, name = "offer_name", icon = "offer_icon", headerRibbonIcon = "offer_ribbon", discountTime = 8.5f,
    };
    /// <summary>
    /// The object is flat but the message is not: discount moves into "client", type into its
    /// "layout", and name, icon, ribbon and discount time into "meta" below that.
    /// </summary>
    const string offerJson = """
        {
            "product": "gems", "product_id": "gems.0.99", "contents": [{"type": "currency", "item": "hard", "count": 70, "source": "store"}],
            "ident": "gems_1", "ad_action": "shop_film", "is_sold": true, "price": [{"type": "currency", "item": "soft", "count": 120, "source": "a"}],
            "rewards": [{"type": "chest", "item": "oak", "count": 2, "source": "b"}],
            "client": {"discount": 30, "layout": {"type": "special", "meta": {
                "name": "offer_name", "icon": "offer_icon", "header_ribbon": "offer_ribbon", "discount_time": 8.5}}}}
        """;

    /// <summary>
    /// Unlike Offer, this one has a single item as its price, not a list, and its client part is
    /// nested in the object as it is in the message.
    /// </summary>
    static ShopSpecialOfferData SpecialOffer => new()
    {
        productId = "gems.6.99", productName = "gems", endtime = 1893456007, rewards = [Item(RewardTypeEnum.Currency, "hard", 700, "a")],
        price = Item(RewardTypeEnum.Currency, "soft", 120, "b"),
        client = new()
        {
            discount = 40, isShowWidget = true, isShowInShop = true, popupCooldown = 3600,
            layout = new()
            {
                shopBlueprintName = "banner", widgetBlueprintId = "widget", popupBlueprintId = "popup",
                meta = new()
                {
                    title = "offer_title", characterSprite = "hero", patternSprite = "stars",
                    widgetCharacterSprite = "small_hero", widgetPatternSprite = "dots",
                    rewardsSlots =
                    [
                        new()
                        {
                            // Type and item are plain fields of the slot here, not an ItemData, so
                            // the JSON has them beside "icon" and "count" and without a "source".
                            icon = "oak_icon", name = "oak_name", description = "oak_text", count = 3, isBigSlot = true,
                            rewardType = RewardTypeEnum.Chest, rewardItem = "oak",
                        },
                    ],
                    widgetPatternColor = Grey(.125f), widgetBgColor = Grey(.25f), bgGradient1 = Grey(.375f), bgGradient2 = Grey(.5f),
                    roundedGradient1 = Grey(.625f), roundedGradient2 = Grey(.75f), patternColor = Grey(.875f),
                    rewardHighlightBackColor = new(.5f, .25f, .125f, .75f), rewardHighlightForwardColor = new(.25f, .5f, .75f, .125f),
                },
            },
        },
    };
    /// <summary>
    /// "show_popup" and "show_weight" are false because SpecialOffer sets nothing for them. The
    /// other two flags are isShowWidget as "show_hud" and isShowInShop as "show_shop". Colours are
    /// lists of four numbers; the grey ones cannot reveal a swap among the first three, but
    /// "glow_back" and "glow_forward" can, as their four values all differ.
    /// </summary>
    const string specialOfferJson = """
        {
            "product_id": "gems.6.99", "product_name": "gems", "endtime": 1893456007,
            "rewards": [{"type": "currency", "item": "hard", "count": 700, "source": "a"}],
            "price": {"type": "currency", "item": "soft", "count": 120, "source": "b"},
            "client": {
                "discount": 40, "show_hud": true, "show_popup": false, "show_shop": true, "show_weight": false, "popup_cooldown": 3600,
                "layout": {"bank_blueprint_name": "banner", "widget_blueprint": "widget", "full_screen_offer_blueprint_name": "popup", "meta": {
                    "title": "offer_title", "character": "hero", "pattern": "stars", "widget_character": "small_hero", "widget_pattern": "dots",
                    "rewards_slots": [{
                        "icon": "oak_icon", "name": "oak_name", "description": "oak_text", "count": 3, "big_slot": true, "type": "chest", "item": "oak"}],
                    "widget_pattern_color": [0.125, 0.125, 0.125, 0.5], "widget_background_color": [0.25, 0.25, 0.25, 0.5],
                    "background_gradient_1": [0.375, 0.375, 0.375, 0.5], "background_gradient_2": [0.5, 0.5, 0.5, 0.5],
                    "rounded_gradient_1": [0.625, 0.625, 0.625, 0.5], "rounded_gradient_2": [0.75, 0.75, 0.75, 0.5],
                    "pattern_color": [0.875, 0.875, 0.875, 0.5],
                    "glow_back": [0.5, 0.25, 0.125, 0.75], "glow_forward": [0.25, 0.5, 0.75, 0.125]}}}}
        """;

    /// <summary>A tower of a match that begins or goes on.</summary>
    static EntityInfo Tower => new()
    {
        factionIndex = 2, entityId = new(11), parentId = new(12), sourceId = Kettle, level = 3, health = 4.5f, maxHealth = 5.5f,
        isActive = true, isAlive = true, anchor = 21, subanchor = 22,
        modules = new()
        {
            pawnSpawn = new() { lastCheckTime = 6.5, nextSpawn = 7.5 },
            mana = new() { manaValue = 8, maxAmount = 9 },
            victim = new() { health = 4.5f },
            attack = new() { target = new() { targetId = new(13) }, route = new() { currentNode = 1, nodes = [[23, 24], [25, 26]] } },
        },
    };
    /// <summary>
    /// Ids are bare numbers: entityId 11 is "uid", parentId 12 is "parent", and the target 13 sits
    /// two levels down as "target_uid". Health occurs twice, once for the tower and once in its
    /// "victim" module, and both must say 4.5.
    /// </summary>
    const string towerJson = """
        {
            "faction": 2, "uid": 11, "parent": 12, "id": "kettle|3", "level": 3, "health": 4.5, "max_health": 5.5, "is_active": true, "is_alive": true,
            "anchor": 21, "subanchor": 22, "modules": {
                "pawn_spawn": {"last_check_time": 6.5, "next_spawn": 7.5}, "mana": {"mana_value": 8, "max_amount": 9}, "victim": {"health": 4.5},
                "attack": {"attack_target": {"target_uid": 13}, "route": {"cur_node": 1, "nodes": [[23, 24], [25, 26]]}}}}
        """;

    /// <summary>The board of a training.</summary>
    static MapData Board => new()
    {
        MapId = "meadow", IsPvP = true, Size = new(2, 1, 3), Seed = 31, Turf = [1, 0], Entities = [0, 1], Camps = [[1, 0]],
        FactionReverse = new() { ["1"] = true },
        TurfIds = [new() { Id = "grass", BlockTypes = MoveTypeEnum.Underground }],
        EntityIds = [new() { Id = Kettle, EntityId = new(11), Faction = FactionEnum.Enemy, IsNexus = true, Order = 15, ParentId = new(12) }],
    };
    /// <summary>
    /// Enums are numbers here, Underground as 4 and Enemy as 2, whereas the items of offers name
    /// their type, as in "chest". Size becomes a list in the order of its constructor, [2, 1, 3].
    /// </summary>
    const string boardJson = """
        {
            "map_id": "meadow", "is_pvp": true, "size": [2, 1, 3], "seed": 31, "turf": [1, 0], "entities": [0, 1], "camps": [[1, 0]],
            "reverted_coords": {"1": true}, "turf_ids": [{"id": "grass", "block_types": 4}],
            "entity_ids": [{"id": "kettle", "uid": 11, "faction": 2, "is_nexus": true, "order": 15, "parent": 12}]}
        """;

    /// <summary>
    /// The commands use this too, so its four values must keep matching "type", "item", "count" and
    /// "source" in their messages as well.
    /// </summary>
    static ItemData Item(RewardTypeEnum type, string item, int count, string source) => new(type, count) { item = item, source = source };
    /// <summary>
    /// The fixed last value .5f is the 0.5 that ends each grey list in specialOfferJson. The shades
    /// used are multiples of an eighth, which a float holds exactly, so they come out as 0.125 and
    /// not as a rounded neighbour.
    /// </summary>
    static Rgba Grey(float light) => new(light, light, light, .5f);

    /// <summary>
    /// Overwrites the common fields of the object it is given and returns that same object, typed
    /// as T, so a caller can fill a derived event inside an expression and keep its own type.
    /// Anything the derived type adds is left as the caller set it. The values must stay equal to
    /// those in eventJson.
    /// </summary>
    static T Fill<T>(T change) where T : ServerEventData
    {
        change.type = InGameEventTypeEnum.TopLeague;
        change.state = InGameEventStateTypeEnum.Inactive;
        change.nextStartTimeStamp = 1893456005;
        change.endTimeStamp = 1893456006;
        change.payload = new ServerEventData.TopLeaguePayload { users = [7, 8] };
        return change;
    }
}
