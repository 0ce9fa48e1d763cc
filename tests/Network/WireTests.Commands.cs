using Halden.App.States;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Data.Flags;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Developer.Commands;
using Halden.Guilds.Commands;
using Halden.Match.Commands;
using Halden.Match.Training;
using Halden.Progression.Leagues;
using Halden.Progression.TrophyRoad;
using Halden.Pve;
using Halden.Scenarios.Missions;
using Halden.Services.Ads;
using Halden.Services.Attribution;
using Halden.Shops.Exchanger;
using Halden.Shops.Offers;
using Halden.Shops.PvpShop;
using Halden.Shops.SlotMachine;
using Quillfen.Stratum.Data;

namespace Tests;

public sealed partial class WireTests
{
    /// <summary>Each command that the client sends, and what the server shall see: the back, the name and the arguments.</summary>
    static readonly (IData Command, string Message)[] commands =
    [
        // The game
        (new StartGameCommand(), "Game xserver.game_start {}"),
        (new UpdateMarketingDataCommand("shop", "a1", "h1-rix", "ad7", "if8", "iv9", "install_referrer", "utm=x"), """
            Game xserver.update_marketing_data {
                "partner": "shop", "h_adjust_id": "h1-rix", "adjust_id": "a1", "advertising_id": "ad7", "idfa": "if8", "idfv": "iv9",
                "arrived_partner": "install_referrer", "arrived_install_referrer_raw": "utm=x"}
            """),
        (new AdShownCommand(41), """Game xserver.ad_showed {"request_id": 41}"""),

        // The player
        (new ForceSyncUserCommand(), "Game xserver.sync_profile {}"),
        (new SaveUserCommand { name = "Ann", lobbyName = "Red" }, """Game xserver.save_profile {"name": "Ann", "lobby_name": "Red"}"""),
        (new ChangeBiomeCommand { biomeId = "biome_snow" }, """Game xserver.biome_change {"biome": "biome_snow"}"""),
        (new SaveFlagCommand { ident = "rated", section = "menu", value = true },
            """Game xserver.save_flag {"ident": "rated", "section": "menu", "value": true}"""),
        (new RequestUserInfoCommand { userIds = [7, 8] }, """UserInfo xserver.get_user_data {"user_ids": [7, 8]}"""),
        (new RequestUserStatCommand { userIds = [9] }, """UserInfo xserver.get_user_stat {"user_ids": [9]}"""),

        // Cards and rewards
        (new ForceSyncCardsCommand(), "Game xserver.sync_cards {}"),
        (new CardLevelUpCommand { cardId = Kettle }, """Game xserver.card_levelup {"name": "kettle"}"""),
        (new SaveDeckCommand { ident = "2", name = "Mine", cardIds = ["kettle", null] },
            """Game xserver.save_deck {"ident": "2", "name": "Mine", "cards": ["kettle", null]}"""),
        (new ShowChestAdCommand { key = 42 }, """Game xserver.chest_show_ad {"key": 42}"""),
        (new GetPveRewardsCommand { matchKey = "k3" }, """Game xserver.claim_pve_reward {"match_key": "k3"}"""),

        // The road and the leagues
        (new TrophyRoadClaimReward { stepId = "step_4" }, """Game xserver.trophy_claim_reward {"step": "step_4"}"""),
        (new GetLeaderBoardCommand { leagueId = "league_9" }, """UserInfo xserver.get_leaderboard {"league": "league_9"}"""),

        // Shops
        (new ForceSyncBankCommand(), "Game xserver.sync_store {}"),
        (new ForceSyncOffersCommand(), "Game xserver.sync_offers {}"),
        (new PurchaseOfferCommand("gems_1", "hard"), """Game xserver.store_buy {"ident": "gems_1", "group": "hard"}"""),
        (new PurchaseCurrencyCommand { packageId = "tokens_5" }, """Game xserver.currency_exchange {"package": "tokens_5"}"""),
        (new PvpShopPurchaseCommand(3, 5, "price_hard"), """Game xserver.pvp_shop_buy {"region": 2, "item": 5, "price_ident": "price_hard"}"""),
        (new SlotsSpinCommand(), "Game xserver.slots_do_spin {}"),
        (new ShowSlotsAdCommand(), "Game xserver.slots_show_ad {}"),
        (new JackpotValueCommand(), "Jackpot xserver.jackpot_value {}"),

        // From the menu into a match
        (new PingTableCommand { table = new() { ["eu.lobby"] = 35 } }, """Game xserver.ping_table {"table": {"eu.lobby": 35}}"""),
        (new StartFindMatchCommand { usedDeck = "1" }, """Game xserver.find_enemy {"used_deck": "1"}"""),
        (new CancelFindMatchCommand(), "Game xserver.cancel_find_enemy {}"),
        (new StartMatchCommand { key = 5000000000 }, """Game xserver.start_match {"key": 5000000000}"""),
        (new ResumePvPMatchCommand { matchKey = "k4" }, """Game xserver.resume_match {"match_key": "k4"}"""),
        (new StartPracticeCommand { usedDeck = "2" }, """Game xserver.start_practice {"used_deck": "2"}"""),
        (new StartMissionCommand { missionId = "first", usedDeck = "3" }, """Game xserver.start_mission {"mission_id": "first", "used_deck": "3"}"""),
        (new StartTrainingCommand { map = Board }, """Game xserver.training_start {"map": <board>}"""),

        // Survival and lessons
        (new ForceSyncPveCommand(), "Game xserver.sync_pve {}"),
        (new StartPvECommand { usedDeck = "4", region = "coast", mapIndex = 1 },
            """Game xserver.pve_start {"used_deck": "4", "region": "coast", "map_index": 1}"""),
        (new ResumePvECommand(), "Game xserver.pve_resume {}"),
        (new GetPveTutorialCommand(), "Game xserver.sync_tutorial {}"),
        (new SetPveTutorialFlagCommand { stepId = "camps", value = true }, """Game xserver.set_tutorial_flag {"step_id": "camps", "value": true}"""),
        (new ResetPveTutorialFlagsCommand(), "Game xserver.reset_tutorial_flags {}"),

        // In a match
        (new ClientReadyCommand { matchKey = "k5" }, """Lobby xserver.client_ready {"match_key": "k5"}"""),
        (new PingCommand(), "Lobby xserver.ping {}"),
        (new PauseCommand(), "Lobby xserver.pause {}"),
        (new UnpauseCommand(), "Lobby xserver.unpause {}"),
        (new CastSpellCommand { position = 71, sourceId = Spark }, """Lobby xserver.cast_spell {"position": 71, "source_id": "spark"}"""),
        (new TrainingCastSpellCommand { position = 72, sourceId = Spark },
            """Lobby xserver.training_cast_enemy_spell {"position": 72, "source_id": "spark"}"""),
        (new CreateEntityCommand
        {
            position = 73, sourceId = Kettle, parentId = new(11), type = "tower",
            payload = new() { random = "dice", delta = 4, currentMana = 6, useBonusCard = true },
        }, """
            Lobby xserver.create_entity {
                "position": 73, "source_id": "kettle", "parent_uid": 11, "type": "tower",
                "payload": {"random": "dice", "delta": 4, "current_mana": 6, "use_bonus_card": true}}
            """),
        (new CreateEnemyEntityCommand
        {
            position = 74, sourceId = Kettle, parentId = new(12), type = "pawn",
            payload = new() { random = "dice", delta = 3, currentMana = 7 },
        }, """
            Lobby xserver.training_create_enemy_entity {
                "position": 74, "source_id": "kettle", "parent_uid": 12, "type": "pawn",
                "payload": {"random": "dice", "delta": 3, "current_mana": 7}}
            """),
        (new FailedUseCardCommand { reason = "no_mana", cardId = "kettle", tile = 75 },
            """Lobby xserver.failed_use_card {"reason": "no_mana", "card_id": "kettle", "tile": 75}"""),
        (new MissionCallbackCommand { key = 43 }, """Lobby xserver.mission.cb {"key": 43}"""),

        // Guilds
        (new GetGuildInfoCommand { guildId = 51, userId = 7 }, """Guilds xserver.get_guild_info {"guild_id": 51, "user_id": 7}"""),
        (new GetGuidUsersCommand { guildId = 52 }, """Guilds xserver.get_guild_user_list {"guild_id": 52}"""),
        (new SearchGuildsCommand { text = "Owls" }, """Guilds xserver.find_guild_by_name {"guild_name": "Owls"}"""),
        (new GetRecommendedGuildsCommand(), "Guilds xserver.get_recommended_guilds {}"),
        (new CreateGuildCommand { name = "Owls", reqRating = 300 }, """Guilds xserver.guild_create {"guild_name": "Owls", "min_rating": 300}"""),
        (new UpdateGuildCommand { guildId = 53, newName = "Crows", minRating = 400 },
            """Guilds xserver.guild_update {"guild_id": 53, "new_name": "Crows", "min_rating": 400}"""),
        (new DeleteGuildCommand { guildId = 54 }, """Guilds xserver.guild_delete {"guild_id": 54}"""),
        (new JoinGuildCommand { guildId = 55 }, """Guilds xserver.guild_enter {"guild_id": 55}"""),
        (new LeaveGuildCommand(), "Guilds xserver.leave_guild {}"),
        (new KickFromGuildCommand { userId = 8 }, """Guilds xserver.kick_user_from_guild {"user_id": 8}"""),
        (new SetGuildOwnerCommand { userId = 9 }, """Guilds xserver.guild_change_owner {"new_owner": 9}"""),
        (new SendToGuildChatCommand { message = "Hello" }, """Guilds xserver.chat_send {"message": "Hello"}"""),
        (new GuildCreateMatchCommand(), "Guilds xserver.guild.create_match {}"),
        (new GuildJoinMatchCommand { matchKey = "k6" }, """Guilds xserver.guild.join_match {"match_key": "k6"}"""),
        (new GuildCancelMatchCommand(), "Guilds xserver.guild.cancel_match {}"),

        // For developers
        (new DebugSetRatingCommand(310), """Game xserver.dev_set_rating {"value": 310}"""),
        (new DebugSetMaxReachedRating(320), """Game xserver.dev_set_max_reached_rating {"value": 320}"""),
        (new DebugSetFallproofRating(300), """Game xserver.dev_set_fallproof_rating {"value": 300}"""),
        (new DebugSetLanguageCommand("ru"), """Game xserver.dev_change_lang {"lang": "ru"}"""),
        (new DebugApplyRewardsCommand(Item(RewardTypeEnum.Chest, "oak", 2, "gift")),
            """Game xserver.dev_apply_rewards {"rewards": [{"type": "chest", "item": "oak", "count": 2, "source": "gift"}]}"""),
        (new DebugCardsUnlockCommand(), "Game xserver.dev_cards_unlock {}"),
        (new DebugResetPlayerLevelCommand(), "Game xserver.dev_reset_player_level {}"),
        (new DebugRecalcBiomesCommand(), "Game xserver.dev_reset_biomes {}"),
        (new DebugSetPvPShopExp(90), """Game xserver.dev_set_pvpshop_exp {"exp": 90}"""),
        (new DebugSetSlotPatternCommand("three_gems"), """Game xserver.dev_set_slot_pattern {"pattern": "three_gems"}"""),
        (new SlotsDebugJackpotCommand(), "Game xserver.slots_do_spin__jackpot {}"),
        (new DebugActivateOfferCommand { offerId = "spring", isResetBuyedCount = true },
            """Game xserver.dev_activate_offer {"offer_id": "spring", "reset_buyed": true}"""),
        (new DebugGetAllOffersCommand(), "Game xserver.dev_get_all_offers_id {}"),
        (new GetGachaValuesCommand(), "Game xserver.dev_get_gacha_values {}"),
        (new DebugPvEOpenAllRegions(), "Game xserver.dev_open_all_regions {}"),
        (new DebugPvESkipOpenRegionTime(), "Game xserver.dev_pve_skip_time {}"),
        (new DebugPvESetProgressCommand(3), """Game xserver.dev_pve_set_progress {"region_index": 3}"""),
        (new DebugPvEResetCommand(), "Game xserver.pve_reset {}"),
        (new DebugForceStartBattle { mapId = "meadow", opponents = [7, 8] },
            """Game xserver.dev_direct_fight {"map_id": "meadow", "opponents": [7, 8]}"""),
        (new DebugForceFinishPvpMatch(), "Game xserver.dev_reset_pvp_match {}"),
        (new GetOnlineUsersCommand(), "UserInfo xserver.dev_online_users {}"),
        (new DebugSetManaCommand(8), """Lobby xserver.dev_set_mana {"mana": 8}"""),
        (new DebugSetRemainMatchTimeCommand(60), """Lobby xserver.dev_set_remain_time {"remain_time": 60}"""),
        (new DebugDestroyEntityCommand(new(13)), """Lobby xserver.destroy_entity {"uid": 13}"""),
        (new DebugGetPosCommand { entityId = new(14) }, """Lobby xserver.get_pos {"uid": 14}"""),
        (new DebugGetFogCommand(), "Lobby xserver.get_unfogged_tiles {}"),
        (new PvPGetManaCommand(), "Lobby xserver.get_mana_count {}"),
        (new DebugPvEGodModeCommand(), "Lobby xserver.pve_god_mod {}"),
    ];
}
