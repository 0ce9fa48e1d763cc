/*
 * Pairs records that the client receives with the text a server sends for them, as data for the
 * push tests of WireTests. In a message, what stands before the first brace or angle bracket is
 * the heading, which must equal the name in the record's CommandDataAttribute; the rest is the
 * body. Marks such as <offer> or <tower> are replaced by shared JSON before parsing, and the
 * record beside them takes the matching shared object, so the two must change together. Each row
 * is used in both directions: its record is written and compared with the text, then the text is
 * read into the record's type and written again. Give fields values that differ from their
 * defaults and from their neighbours, or a lost or swapped key can go unseen.
 */
using Halden.App.States;
using Halden.Cards.Rewards;
using Halden.Combat.Arenas;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Data.Flags;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Developer.Commands;
using Halden.Guilds;
using Halden.Guilds.Commands;
using Halden.InGameEvents;
using Halden.Match.Commands;
using Halden.Match.Training;
using Halden.Net;
using Halden.Progression.Leagues;
using Halden.Progression.TrophyRoad;
using Halden.Pve;
using Halden.Scenarios.Missions;
using Halden.Services.Ads;
using Halden.Shops.Offers;
using Halden.Shops.PvpShop;
using Halden.Shops.SlotMachine;
using Quillfen.Stratum.Data;

namespace Tests;

public sealed partial class WireTests
{
    /// <summary>Each command that the servers send, and what the client shall understand.</summary>
    static readonly (IData Command, string Message)[] pushes =
    [
        // The game
        (new OnSyncEndCommand(), "xclient.sync.end {}"),
        (new OnAlreadyConnectCommand(), "xclient.go_away {}"),
        (new OnErrorMessageCommand
        {
            message = "Too dear", command = "xserver.store_buy", error_code = 17, type = "refusal", fatal = true, local_key = "err_price", transactionId = 5,
        }, """
            xclient.error {
                "error_msg": "Too dear", "cmd_id": "xserver.store_buy", "error_code": 17, "type": "refusal", "fatal": true,
                "local_key": "err_price", "transaction_id": 5}
            """),
        (new OnAdRequestedCommand { requestId = 41 }, """xclient.ad.requested {"data": {"uid": 41}}"""),

        // The player
        (new OnSyncUserCommand
        {
            data = new()
            {
                nickname = "Ann", lobbyName = "Red", leagueId = "league_3", rating = 310, fallproofRating = 300, maxRating = 320,
                lastDeck = [Kettle], lastDeckPvE = [Spark], lastDeckPvP = [Kettle, Spark], exp = 55, level = 4, biomes = Biomes,
            },
        }, """
            xclient.sync.profile {"data": {
                "nickname": "Ann", "lobby_name": "Red", "league": "league_3", "rating": 310, "fallproof_rating": 300, "max_reached_rating": 320,
                "last_deck": {"deck": ["kettle|3"]}, "last_deck_pve": {"deck": ["spark"]}, "last_deck_pvp": {"deck": ["kettle|3", "spark"]},
                "exp": 55, "level": 4, "biomes": {"active_biome": "biome_snow", "allowed_biomes": ["biome_forest"]}}}
            """),
        (new OnUserInfoCommand
        {
            data =
            [
                new()
                {
                    // The same three decks take another shape here than in the profile row above.
                    // There each deck is wrapped, as in "last_deck": {"deck": ["kettle|3"]}; here
                    // the list stands bare, as in "last_deck": ["kettle|3"]. The body is compared
                    // as a whole, so JSON copied from one row to the other would fail. The cards
                    // show both written forms as well: Kettle becomes "kettle|3", with a part
                    // after the bar, while Spark becomes "spark" alone. The key for userId also
                    // belongs to this record: it is "id" here, but "user_id" for the users of the
                    // leaderboard.
                    userId = 7, nickname = "Ann", lastDeck = [Kettle], lastDeckPvE = [Spark], lastDeckPvP = [Kettle, Spark],
                    rating = 310, level = 4, leagueId = "league_3", biomes = Biomes,
                },
            ],
        }, """
            xclient.user_data {"data": [{
                "id": 7, "nickname": "Ann", "last_deck": ["kettle|3"], "last_deck_pve": ["spark"], "last_deck_pvp": ["kettle|3", "spark"],
                "rating": 310, "level": 4, "league": "league_3", "biomes": {"active_biome": "biome_snow", "allowed_biomes": ["biome_forest"]}}]}
            """),
        (new OnUserStatCommand
        {
            data = [new() { userId = 7, pvpWinTotal = 21, pvploseTotal = 22, pvpDrawTotal = 23, pvpStarsTotal = 24, pveCompletedMaps = 25 }],
        }, """
            xclient.user_stat {"data": [{
                "id": 7, "pvp_win_total": 21, "pvp_lose_total": 22, "pvp_draw_total": 23, "pve_stars_total": 24, "pve_completed_maps": 25}]}
            """),
        (new OnSyncFlagsCommand { data = new() { ["menu"] = new() { ["rated"] = true } } }, """xclient.sync.flags {"data": {"menu": {"rated": true}}}"""),
        (new OnSyncCurrencyCommand { data = new() { [CurrencyTypeEnum.Soft] = 5000000000, [CurrencyTypeEnum.Hard] = 35 } },
            """xclient.sync.currency {"data": {"soft": 5000000000, "hard": 35}}"""),

        // Cards and rewards
        (new OnSyncCardsCommand { data = new() { ["kettle"] = new() { exp = 12, level = 3, locked = true } } },
            """xclient.sync.cards {"data": {"kettle": {"exp": 12, "level": 3, "locked": true}}}"""),
        (new OnSyncDeckCommand { data = new() { ["0"] = new() { id = "2", name = "Mine", cards = [Kettle, new("")] } } },
            """xclient.sync.decks {"data": {"0": {"id": "2", "name": "Mine", "cards": ["kettle|3", ""]}}}"""),
        (new OnApplyRewardCommand { items = [Item(RewardTypeEnum.CardExp, "kettle", 9, "chest")], isSilent = true },
            """xclient.apply_rewards {"data": [{"type": "cardexp", "item": "kettle", "count": 9, "source": "chest"}], "silent": true}"""),
        (new OnChestAdAvailableCommand { key = 42, chestId = "oak" }, """xclient.chest_ad_available {"key": 42, "chest_id": "oak"}"""),

        // The road, the leagues and events
        (new OnSyncTrophyRoadCommand { claimedStepIds = ["step_4"] }, """xclient.sync.trophy {"claimed": ["step_4"]}"""),
        (new OnLeagueChangedCommand { newLeagueId = "league_4", oldLeagueId = "league_3" },
            """xclient.sync.change_league {"new_league": "league_4", "old_league": "league_3"}"""),
        (new OnLeaderBoardCommand { leagueId = "league_9", users = [new() { userId = 7, position = 2 }] },
            """xclient.leaderboard {"data": {"league": "league_9", "users": [{"user_id": 7, "position": 2}]}}"""),
        (new OnSyncEventsCommand { serverEvents = new() { ["a"] = Fill(new ServerEventData()) } }, """xclient.sync.events {"data": {"a": <event>}}"""),
        (Fill(new OnEventStatusChangedCommand()), "xclient.event_change_status <event>"),

        // Shops
        (new OnSyncBankCommand { groups = new() { ["hard"] = [Offer] } }, """xclient.sync.store {"data": {"hard": [<offer>]}}"""),
        (new OnSyncDailyCommand { data = [Offer] }, """xclient.sync.daily_deals {"data": [<offer>]}"""),
        (new OnBankUpdateCommand { items = new() { ["hard"] = [Offer] }, removeItemsIds = ["gems_2"] },
            """xclient.store_update {"items": {"hard": [<offer>]}, "removed": ["gems_2"]}"""),
        (new OnSyncOffersCommand { currentOffers = new() { ["spring"] = SpecialOffer } },
            """xclient.sync.offers {"data": {"current_offers": {"spring": <special offer>}}}"""),
        (new OnPaymentRequestAccepted { product = "gems", offerId = "gems_1", paymentId = 61 },
            """xclient.payment.request_accepted {"product": "gems", "offer_id": "gems_1", "payment_id": 61}"""),
        (new OnBuyOfferConfirmCommand { offer = Offer }, """xclient.shop_confirm_purchase {"offer": <offer>}"""),
        (new OnSyncPvpShopCommand
        {
            exp = 90,
            levels =
            [
                new()
                {
                    // Names and depth both change between record and wire at this point. An entry
                    // of levels becomes an entry of "regions", and its rewardItems become "items".
                    // The record holds exp and levels directly, yet in the message they lie two
                    // objects deep, under "data" and again "data", with exp written beside
                    // "regions" as "pvp_shop_exp": 90. Whoever adds a field to the command itself
                    // must therefore place its key in the inner object, while a field of a level
                    // goes inside the entry of "regions".
                    rewardItems =
                    [
                        new()
                        {
                            // The two prices are neighbours of the reward in the record, but the
                            // message gathers them in one more object, "price_progression", as
                            // "price_soft" and "price_hard". Each prices value is a list of lists,
                            // so even a single price needs double brackets: 120 soft is written as
                            // [[{... "count": 120 ...}]]. The soft price sets unlimited and the
                            // hard one leaves it out, yet the message expects "unlimited": false
                            // there, because this flag is written even at its default; without
                            // that key the comparison would fail. The indexes 1 and 2 differ so
                            // that a swap of the two prices shows.
                            adActionId = "duel_film", isAdShown = true, oneReward = [Item(RewardTypeEnum.CardExp, "kettle", 9, "pvp_shop")],
                            softPrice = new() { prices = [[Item(RewardTypeEnum.Currency, "soft", 120, "a")]], progressIndex = 1, unlimited = true },
                            hardPrice = new() { prices = [[Item(RewardTypeEnum.Currency, "hard", 5, "b")]], progressIndex = 2 },
                        },
                    ],
                },
            ],
        }, """
            xclient.sync.pvp_shop {"data": {"data": {"pvp_shop_exp": 90, "regions": [{"items": [{
                "ad_action": "duel_film", "ad_action_showed": true, "reward": [{"type": "cardexp", "item": "kettle", "count": 9, "source": "pvp_shop"}],
                "price_progression": {
                    "price_soft": {"prices": [[{"type": "currency", "item": "soft", "count": 120, "source": "a"}]], "progress": 1, "unlimited": true},
                    "price_hard": {"prices": [[{"type": "currency", "item": "hard", "count": 5, "source": "b"}]], "progress": 2, "unlimited": false}}}]}]}}}
            """),
        (new OnSlotSpinCommand { patternId = "three_gems" }, """xclient.slot {"pattern_name": "three_gems"}"""),
        (new OnSlotsAdAvailableCommand { isAvailable = true }, """xclient.slots_ad_available {"is_available": true}"""),
        (new OnJackpotValueCommand { value = 5000, lastWinner = 7, lastWinnerValue = 4000 },
            """xclient.jackpot_value {"last_winner_id": 7, "last_winner_val": 4000, "value": 5000}"""),
        (new OnJackpotWinnerCommand { winner = 8, jackpotValue = 6000 }, """xclient.jackpot_winner {"user_id": 8, "value": 6000}"""),

        // From the menu into a match
        (new OnSyncPingTableCommand { data = ["eu.lobby"] }, """xclient.sync.lobbies {"data": ["eu.lobby"]}"""),
        (new OnSyncArenasCommand { allowedArenas = ["meadow"] }, """xclient.sync.maps {"data": {"allowed_maps": ["meadow"]}}"""),
        (new OnFindEnemyCommand { data = new() { key = 5000000000, team = [new() { nickname = "Bob", rating = 305, userId = 8 }], bots = [9] } },
            """xclient.find.enemy {"data": {"key": 5000000000, "team": [{"nickname": "Bob", "rating": 305, "user_id": 8}], "bots": [9]}}"""),
        (new OnFindMatchCanceled(), "xclient.match.abort {}"),
        (new OnMatchCreatedCommand { data = new() { matchKey = "k7", mapId = "meadow", backend = Backend } },
            """xclient.match.create {"data": {"match_key": "k7", "map_id": "meadow", "backend": {"host": "eu.lobby", "id": "lobby-1"}}}"""),
        (new OnStartMissionCommand { data = new() { matchKey = "k8", mapId = "meadow", backend = Backend } },
            """xclient.mission.start {"data": {"match_key": "k8", "map_id": "meadow", "backend": {"host": "eu.lobby", "id": "lobby-1"}}}"""),
        (new OnPracticeStartCommand { data = new() { backend = Backend, mapId = "meadow", matchKey = "k9", deck = [Kettle] } }, """
            xclient.practice.create {"data": {
                "backend": {"host": "eu.lobby", "id": "lobby-1"}, "map_id": "meadow", "match_key": "k9", "deck": ["kettle|3"]}}
            """),
        (new OnTrainingStartCommand { backend = Backend, match = new() { deck = ["kettle"], mapId = "meadow", matchKey = "k10" } }, """
            xclient.training.start {"data": {
                "backend": {"host": "eu.lobby", "id": "lobby-1"}, "match": {"deck": ["kettle"], "map_id": "meadow", "match_key": "k10"}}}
            """),
        (new OnPvEStartCommand { backend = Backend, match = new() { deck = ["kettle"], mapId = "meadow", matchKey = "k11" } }, """
            xclient.pve.start {"data": {
                "backend": {"host": "eu.lobby", "id": "lobby-1"}, "match": {"deck": ["kettle"], "map_id": "meadow", "match_key": "k11"}}}
            """),
        (new OnSyncPvpCommand { data = new() { createdAt = 1893456000, matchKey = "k12" } },
            """xclient.sync_match {"data": {"created_at": 1893456000, "match_key": "k12"}}"""),
        (new OnResumePvPMatchCommand
        {
            data = new()
            {
                matchKey = "k13", mapId = "meadow", backend = Backend, key = 5000000000,
                opponent = new() { nickname = "Bob", rating = 305, id = 8, isBot = true },
            },
        }, """
            xclient.match.resume {"data": {
                "match_key": "k13", "map_id": "meadow", "backend": {"host": "eu.lobby", "id": "lobby-1"}, "key": 5000000000,
                "opponent": {"nickname": "Bob", "rating": 305, "id": 8, "is_bot": true}}}
            """),

        // Survival and lessons
        (new OnSyncPveCommand
        {
            notFinishedMatch = new()
            {
                endTime = 1893456001, regionId = "coast", mapId = "cliffs", matchKey = "k14", deckName = "Mine",
                rewards = [Item(RewardTypeEnum.Currency, "soft", 120, "fort_defeat")], inGameTime = 81, exploredPercent = 33,
                defeatedCamps = [new() { cardId = Spark, tile = 76 }],
            },
            openingRegionsTime = new() { ["hills"] = 1893456002 },
            openedRegions = ["coast"],
            regions = new()
            {
                ["coast"] = new()
                {
                    mapIndex = 1, isCompleted = true,
                    maps = [new() { mapId = "cliffs", bestTime = 82, defeatedCamps = [new() { cardId = Kettle, tile = 77 }], exploredPercent = 34 }],
                },
            },
        }, """
            xclient.sync_pve {
                "not_finished_match": {
                    "endtime": 1893456001, "region": "coast", "map_id": "cliffs", "match_key": "k14", "deck_name": "Mine",
                    "reward": [{"type": "currency", "item": "soft", "count": 120, "source": "fort_defeat"}], "ingame_time": 81, "unfogged_perc": 33,
                    "defeated_forts": [{"card": "spark", "tile": 76}]},
                "open_regions_endtime": {"hills": 1893456002},
                "opened_regions": ["coast"],
                "regions": {"coast": {"current_map_index": 1, "is_completed": true, "maps": [{
                    "ident": "cliffs", "best_time": 82, "defeated_forts": [{"card": "kettle|3", "tile": 77}], "is_completed": false,
                    "unfogged_land_percentage": 34}]}}}
            """),
        (new OnGetPveTutorialCommand { steps = new() { ["camps"] = true } }, """xclient.sync.tutorial {"pve": {"camps": true}}"""),
        (new OnMissionCommand { command = "Bubble", payload = new() { ["text"] = "Hello" }, stepId = 4 },
            """xclient.mission.msg {"cmd": "Bubble", "payload": {"text": "Hello", "step_id": 4}}"""),

        // A match from its first moment to its last
        (new OnMatchStartCommand
        {
            seed = 31, deck = [Kettle, Spark], entities = [Tower], opponents = [new() { id = 7 }, new() { id = 8 }], mana = 6,
            savedMatchData = new()
            {
                bonusCardSourceId = Spark, towers = new() { [new(11)] = Tower }, pawns = new() { [new(12)] = Tower }, unFoggedTiles = [78],
            },
            matchTimeStamp = 1.5, inGameTime = 2.5, routes = [new() { entityId = new(13), route = [79, 80], currentNode = 1 }],
        }, """
            xclient.match.start {
                "seed": 31, "deck": ["kettle|3", "spark"], "entities": [<tower>], "opponents": [{"id": 7}, {"id": 8}], "mana": 6,
                "saved_match": {"bonus_card": "spark", "towers": {"11": <tower>}, "pawns": {"12": <tower>}, "unfogged_tiles": [78]},
                "match_time": 1.5, "in_game_time": 2.5, "routes": [{"id": 13, "route": [79, 80], "cur_node": 1}]}
            """),
        (new OnServerReadyCommand(), "xclient.match.server_ready {}"),
        (new OnPongCommand(), "xclient.pong {}"),
        (new OnUpdateRandomPoolCommand { pool = [37, 100] }, """xclient.rnd_pool {"pool": [37, 100]}"""),
        (new OnOpponentChangeZombieStateCommand { isZombie = true }, """xclient.opponent.zombie {"is_zombie": true}"""),
        (new OnMatchFinishCommand { matchKey = "k15", winnerId = 7, reason = "nexus", reasonCode = 3, inGameTime = 3.5f, unfoggedPercent = 35 }, """
            xclient.match.finish {
                "match_key": "k15", "winner_id": 7, "reason": "nexus", "reason_code": 3, "in_game_time": 3.5, "unfogged_perc": 35}
            """),
        (new OnMatchDestroyCommand { ratingDeltas = new() { [7] = 30, [8] = -28 } }, """xclient.match.destroy {"rating_deltas": {"7": 30, "8": -28}}"""),
        (new OnPveMatchDestroyCommand { result = MatchResultEnum.Frozen }, """xclient.pve.match.destroy {"result": "frozen"}"""),

        // On the battlefield
        (new OnEntityCreatedCommand
        {
            entityId = new(11), sourceId = Kettle, playerId = 7, parentId = new(12), level = 3, entityType = "pawn", position = 81,
            payload = new() { randomSourceId = Spark, activationDelay = .5f, currentMana = 6 },
        }, """
            xclient.create.entity {
                "uid": 11, "source_id": "kettle|3", "sender": 7, "parent_uid": 12, "level": 3, "entity_type": "pawn", "position": 81,
                "payload": {"random": "spark", "activation_delay": 0.5, "current_mana": 6}}
            """),
        (new OnCastSpellCommand { sourceId = Spark, playerId = 7, position = 82, payload = new() { currentMana = 5 }, level = 2 },
            """xclient.cast.spell {"source_id": "spark", "sender": 7, "position": 82, "payload": {"current_mana": 5}, "level": 2}"""),
        (new OnEntityDestroyCommand { sender = 7, entityId = new(11), payload = new() { noEnergy = true, destroyer = new(12) } },
            """xclient.destroy.entity {"sender": 7, "uid": 11, "payload": {"no_energy": true, "source_uid": 12}}"""),
        (new OnTowerActivateCommand { entityId = new(11) }, """xclient.activate.tower {"uid": 11}"""),
        (new OnEntityCaptureCommand { ownerId = 7, entityId = new(11), parentId = new(12) },
            """xclient.capture.entity {"sender": 7, "target_uid": 11, "invader_uid": 12}"""),
        (new OnEntityChangeHealthCommand { sender = 7, entityId = new(11), sourceEntityId = new(12), absolute = 4.5f },
            """xclient.change.health {"sender": 7, "target_uid": 11, "source_uid": 12, "absolute": 4.5}"""),
        (new OnChangeMaxHealthCommand { sender = 7, entityId = new(11), maxHealth = 5.5f },
            """xclient.entity.change_max_health {"sender": 7, "target_uid": 11, "max_health": 5.5}"""),
        (new OnChangeDamageCommand { sender = 7, entityId = new(11), damages = [6.5f, 7.5f] },
            """xclient.entity.change_damage {"sender": 7, "target_uid": 11, "damages": [6.5, 7.5]}"""),
        (new OnEntityChangeTargetCommand { entityId = new(11), targetId = new(12) }, """xclient.change.target {"uid": 11, "target_uid": 12}"""),
        (new OnStartAttackCommand { senderId = 7, targetId = new(11), sourceId = new(12) },
            """xclient.attack.start {"sender": 7, "target_uid": 11, "source_uid": 12}"""),
        (new OnComebackActivateCommand { senderId = 7, targetId = new(11), sourceId = new(12) },
            """xclient.comeback.activate {"sender": 7, "target_uid": 11, "source_uid": 12}"""),
        (new OnEntityFreezeCommand { playerId = 7, buffId = "ice", buffLevel = 2, sourceId = new(11), targetId = new(12) },
            """xclient.entity.freeze {"sender": 7, "buff": "ice", "level": 2, "source_uid": 11, "target_uid": 12}"""),
        (new OnEntitySetRouteCommand { entityId = new(11), route = [83, 84] }, """xclient.set_route {"uid": 11, "route": [83, 84]}"""),
        (new OnChangeManaCommand { manaCount = 8, sourceList = [new() { entityId = new(11), delta = 2 }] },
            """xclient.mana.change {"mana": 8, "sources": [{"uid": 11, "delta": 2}]}"""),
        (new OnBonusCardCommand { cardId = Spark, sourceEntityId = new(11) }, """xclient.bonus.card {"card_id": "spark", "source_uid": 11}"""),

        // Guilds
        (new OnGetGuildInfoCommand
        {
            icon = "owl", guildId = 51, name = "Owls", membersNum = 12, maxMembers = 30, minRating = 300, ownerId = 7, isGuildPrivate = 1,
        }, """
            xclient.get_guild_info {
                "avatar": "owl", "guild_id": 51, "guild_name": "Owls", "members_count": 12, "max_members": 30, "min_rating": 300, "owner_id": 7,
                "min_rais_lockedting": 1}
            """),
        (new OnGetGuidUsersCommand { users = [new() { memberType = GuildMemberTypeEnum.Admin, userId = 7, rating = 310 }] },
            """xclient.get_guild_user_list {"users": [{"role": "Owner", "user_id": 7, "user_rating": 310}]}"""),
        (new OnSearchGuildsCommand { results = [Guild] }, """xclient.find_guild_by_name {"guilds": [<guild>]}"""),
        (new OnGetRecommendedGuildsCommand { guilds = [Guild] }, """xclient.get_recommended_guilds {"guilds": [<guild>]}"""),
        (new OnCreateGuildCommand { guildId = 51 }, """xclient.guild_create {"guild_id": 51}"""),
        (new OnGuildMatchCanceledCommand { chatMsgId = 62, matchKey = "k16" }, """xclient.guild.match_canceled {"chat_msg_id": 62, "match_key": "k16"}"""),
        (new OnReceiveChatMessageCommand
        {
            type = GuildChatMessageTypeEnum.Text, messageId = 63, sendTimeStamp = 1893456003, memberType = GuildMemberTypeEnum.Member, displayName = "Ann",
        }, """xclient.chat_message {"type": "text", "id": 63, "timestamp": 1893456003, "role": "Member", "nickname": "Ann"}"""),

        // What a chat message also holds, as its type says
        (new GuildChatMessageTextData { message = "Hello", senderId = 7 }, """{"message": "Hello", "sender_id": 7}"""),
        (new GuildChatMessageMatchCreateData { messageId = 63, sender = 7, matchKey = "k17" }, """{"id": 63, "sender_id": 7, "match_key": "k17"}"""),
        (new GuildChatMessageRenameData { newName = "Crows", userId = 7 }, """{"new_name": "Crows", "user_id": 7}"""),
        (new GuildChatMessageChangeOwnerData { newOwnerId = 8 }, """{"new_owner": 8}"""),
        (new GuildChatMessageNewUserData { userId = 8 }, """{"user_id": 8}"""),
        (new GuildChatMessageRemoveUserData { userId = 9 }, """{"user_id": 9}"""),

        // For developers
        (new OnDebugAllOffersCommand { offers = ["spring"] }, """xclient.dev_send_all_offers {"data": ["spring"]}"""),
        (new OnGachaValuesCommand { data = new() { ["oak"] = new() { lastDecay = 1893456004, value = 64 } } },
            """xclient.gacha_values {"data": {"oak": {"last_decay": 1893456004, "value": 64}}}"""),
        (new OnDebugSyncOnlineUsersCommand { data = [7, 8] }, """xclient.dev_online_users {"data": [7, 8]}"""),
        (new OnDebugPvPGetManaCommand { mana = 6 }, """xclient.debug_mana_count {"mana": 6}"""),
        (new OnDebugEntityPositionCommand { entityId = new(11), position = 85 }, """xclient.entity_pos {"uid": 11, "pos": 85}"""),
        (new OnDebugGetFogCommand { tiles = [86, 87] }, """xclient.unfogged_tiles {"tiles": [86, 87]}"""),
    ];
}
