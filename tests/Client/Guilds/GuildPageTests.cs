/*
 * Covers the guild page and its popups: founding, searching, joining, leading and leaving a guild,
 * and the chat. GuildTable supplies the game, and other players come from Meet or JoinGuildOf and
 * act by commands, so a test can set what the player clicks against what others do at the same
 * time. Results are read from the widgets, from table.Guild, which is the player's own guild, and
 * from table.Chat, which is the lines on the page. Where a guild has been joined before the test
 * begins, the first chat line is usually skipped.
 */
using Engine;
using Halden.App.States;
using Halden.Data;
using Halden.Guilds;
using Halden.Guilds.Chat;
using Halden.Guilds.Commands;
using Halden.Guilds.CreateGuildPopup;
using Halden.Guilds.GuildMatchPopup;
using Halden.Net;
using Halden.Services.Localization;
using Server.Guilds;

namespace Tests;

public sealed class GuildPageTests
{
    [Fact]
    public void Neither_a_quick_click_nor_a_late_reply_gets_past_the_question_about_leaving()
    {
        using var table = new GuildTable();
        var game = table.Game;
        table.JoinGuildOf("Oswin");
        // Two clicks in one frame ask for the same popup twice before it can cover the button. The
        // run then lasts until the popup can be used.
        game.ClickWithinFrame("guildButton", "guildButton");
        game.RunUntil(() => game.CanClick("leaveButton"));

        // The question about leaving and a fresh request for the popup start in the same frame.
        // The popup's late reply must not bring it up over the question.
        game.ClickWithinFrame("leaveButton", "guildButton");
        game.Run(1);
        Assert.False(game.Has("GuildPopupView"));
        // Going back must lead to the popup with a working button, not to a page without one.
        table.Click("ConfirmPopupView/backButton");
        Assert.True(game.CanClick("leaveButton"));
    }

    [Fact]
    public void The_page_opens_with_the_rating_and_lists_a_guild_that_is_founded_meanwhile()
    {
        using var table = new GuildTable();
        var game = table.Game;
        // 249 is the last rating at which the page is locked, and 250 opens it.
        game.Reach(249);
        Assert.True(game.Has("lockedContainer"));
        game.Reach(250);
        Assert.True(game.Has("isFirstGuildContainer"));

        // The guild is founded when the page is already open. The wait below gives the list time
        // to show it without a click, and its required rating of 250 equals the player's, so the
        // bound itself is enough to join.
        table.Meet(7001, "Oswin").Enter(new CreateGuildCommand { name = "Dawn Watch", reqRating = 250 });
        game.Run(3.5);
        table.Click("guild_1", "joinButton");

        Assert.Equal("Dawn Watch", game.Read("GuildsView/guildNameLabel"));
        Assert.EndsWith("joined the guild", table.Chat.Single());
    }

    [Fact]
    public void The_page_follows_a_change_of_language()
    {
        using var table = new GuildTable();
        var game = table.Game;
        table.JoinGuildOf("Oswin").Send(new SendToGuildChatCommand { message = "Hello" });
        game.Run(1);

        // The language changes while the page is open. It is not opened again, so the labels must
        // renew themselves.
        game.Await(game.Get<LocalizationService>().ChooseLocale(Locale.Russian, default));

        // The label goes on after the word, so only its beginning is compared.
        Assert.StartsWith("Участники", game.Read("guildOnlineLabel"));
        Assert.Equal("Лидер", game.Read("memberTypeLabel"));
    }

    [Fact]
    public void An_owner_founds_renames_dismisses_and_dissolves()
    {
        using var table = new GuildTable();
        var game = table.Game;
        // The refusal of the taken name is logged as an error and has to be announced before it
        // happens.
        game.ExpectErrors("The name is taken", "Failed to create a guild");
        table.Meet(7001, "Oswin").Enter(new CreateGuildCommand { name = "Taken" });
        table.Click("createButton");
        // One letter between blanks is not enough for a name, so nothing is founded.
        game.Type(" a ");
        Assert.Null(table.Guild);
        table.Click("nameInput");
        // Selecting all makes the next text replace what is in the field.
        game.Get<Keyboard>().Edit(EditCommand.SelectAll);
        // The other guild is called "Taken", so names that differ only in case count as the same.
        game.Type("taken");
        Assert.Equal("Another guild has this name", game.Hint());
        table.Click("ratingStepper/downButton", "nameInput");
        // Nothing is selected now, so this is added to "taken" and makes the name free.
        game.Type(" too");
        // The guild has id 2 because the other one took 1. One step down on the rating has given
        // 500, and the founder is its one member of 30.
        Assert.Equal(new GuildModel(2, "taken too", "", 500, 1, 30), table.Guild);

        table.Meet(7002, "Bram").Enter(new JoinGuildCommand { guildId = 2 });
        Assert.Equal(2, table.Guild!.MembersNumber);
        table.Click("guildButton", "GuildPopupView/settingsButton", "nameInput");
        game.Type("!");
        Assert.Equal("taken too!", table.Guild.Name);

        // The owner finds himself in the list as leader, but without a key to dismiss himself.
        table.Click("guildButton", $"member_{game.Self()}");
        Assert.Equal("Leader", game.Read($"member_{game.Self()}/roleLabel"));
        Assert.False(game.Has("popupKickButton"));
        // The first round turns back at the question and the second confirms. Bram's row can be
        // clicked again only because turning back has left him in the guild.
        table.Click("guildIcon", "member_7002", "popupKickButton", "ConfirmPopupView/backButton");
        table.Click("member_7002", "popupKickButton", "ConfirmPopupView/confirmButton");
        Assert.Equal(1, table.Guild.MembersNumber);
        Assert.Equal(3, table.Chat.Length);

        // For the owner, leaving means the end of the guild, so the question warns of it. He turns
        // back here and takes the way through the settings to delete it.
        table.Click("guildButton", "leaveButton");
        Assert.StartsWith("The guild, its name and its chat will be gone", game.Read("ConfirmPopupView/descLabel"));
        table.Click("ConfirmPopupView/backButton", "GuildPopupView/settingsButton", "deleteButton", "ConfirmPopupView/confirmButton");
        Assert.True(game.Has("noGuildContainer"));
        // The messages kept by the service must go with the guild, not just the lines on the page.
        Assert.Empty(game.Get<GuildService>().GetAllMessages());
    }

    [Fact]
    public void A_search_leads_into_a_guild_and_its_rows_to_profiles()
    {
        using var table = new GuildTable();
        var game = table.Game;
        // The player's rating is below the 1500 this guild asks for, while the other guild asks
        // for nothing. The same search thus gives one refusal and one success.
        table.Meet(7001, "Oswin", rating: 1600).Enter(new CreateGuildCommand { name = "Dawn Lords", reqRating = 1500 });
        table.Meet(7002, "Bram").Enter(new CreateGuildCommand { name = "Dawn Watch" });
        table.Click("GuildsView/searchButton");
        game.Type("dawn");

        table.Click("SearchGuildPopupView/guild_1", "joinButton");
        Assert.Equal("You need more trophies for this guild", game.Hint());
        // The refused guild stays open, so its rows still lead to the profiles.
        table.Click("member_7001", "popupProfileButton");
        Assert.Equal("Dawn Lords", game.Read("characterGuild"));
        Assert.Null(table.Guild);
        game.PressEscape();

        table.Click("SearchGuildPopupView/guild_2", "joinButton");
        // A successful join also closes the search from which it came.
        Assert.False(game.Has("SearchGuildPopupView"));
        table.Click("guildButton", "leaveButton", "ConfirmPopupView/confirmButton");
        Assert.Null(table.Guild);
    }

    [Fact]
    public void A_member_follows_what_the_owner_does_also_while_he_writes()
    {
        using var table = new GuildTable();
        var game = table.Game;
        var owner = table.JoinGuildOf("Oswin");
        table.Meet(7002, "Bram").Enter(new JoinGuildCommand { guildId = 1 });
        table.Click("messageButton");
        // Typed on the keyboard alone, the text stays in the field without being sent. The rename
        // comes in between, and "Good name" further down shows that the draft has survived it.
        game.Get<Keyboard>().Type("Good ");

        owner.Ask(new UpdateGuildCommand { guildId = 1, newName = "Dusk Watch" });
        game.Type("name");
        Assert.Equal("Dusk Watch", game.Read("GuildsView/guildNameLabel"));
        Assert.Equal(["Oswin renamed the guild: Dusk Watch", "Good name"], table.Chat[^2..]);

        // The name is sent again unchanged, so only the required rating differs.
        owner.Ask(new UpdateGuildCommand { guildId = 1, newName = "Dusk Watch", minRating = 500 });
        table.Click("guildButton");
        // The label's value contains markup, so the number is looked for between two tags.
        Assert.Contains(">500<", game.See("guildAvgRatingLabel").Get<Text>()!.Value);

        owner.Ask(new SetGuildOwnerCommand { userId = 7002 });
        game.Run(.5);
        Assert.Equal("Oswin made Bram the new leader", table.Chat[^1]);
    }

    [Fact]
    public void Members_are_ranked_by_rating_and_equals_keep_their_order()
    {
        using var table = new GuildTable();
        var game = table.Game;
        table.JoinGuildOf("Oswin");
        // Bram and Cora have the same rating and join in this order, which the ranking must keep.
        table.Meet(7002, "Bram", rating: 1600).Enter(new JoinGuildCommand { guildId = 1 });
        table.Meet(7003, "Cora", rating: 1600).Enter(new JoinGuildCommand { guildId = 1 });

        var members = game.Await(game.Get<GuildController>().GetUsers(1, default));

        Assert.Equal([7002, 7003, game.Self(), 7001], members.Select(member => member.UserId));
        // Equal ratings share no position: the two at 1600 are first and second.
        Assert.Equal([1, 2, 3, 4], members.Select(member => member.Position));
        // The owner is last by his rating, as his role gives him no better place.
        Assert.Equal(GuildMemberTypeEnum.Admin, members[^1].MemberType);
    }

    [Fact]
    public void The_dismissed_player_is_told_and_loses_the_chat()
    {
        using var table = new GuildTable();
        var game = table.Game;
        // The owner dismisses the player, whose own game has asked for nothing. It has to learn of
        // it from the server, go back to the list of guilds and empty the chat.
        table.JoinGuildOf("Oswin").Ask(new KickFromGuildCommand { userId = game.Self() });
        game.Run(.5);

        Assert.Equal("You are no longer in\nDawn Watch", game.Hint());
        Assert.True(game.Has("guild_1"));
        Assert.Empty(game.Get<GuildService>().GetAllMessages());
    }

    [Fact]
    public void Typed_text_is_shown_as_it_is()
    {
        using var table = new GuildTable();
        var game = table.Game;
        // Texts that would change if they were read as markup, as a format with placeholders, as
        // an escape or as a date, and at the end 200 letters without a blank to break at.
        string[] typed = ["<size=900>big <font=\"../x\">", "{0} 100% \"q\" \\n", "guild_none", "2026-01-01T00:00:00Z", new('W', 200)];
        var owner = table.JoinGuildOf("<size=900>{1}");
        foreach (string text in typed) owner.Send(new SendToGuildChatCommand { message = text });
        // The line about the rename is put together from two names that hold placeholders
        // themselves. If the finished text were formatted again, {1} and {0} would be filled in.
        owner.Ask(new UpdateGuildCommand { guildId = 1, newName = "<br>{0}" });
        game.Run(1);
        game.Look();

        Assert.Equal([.. typed.Select(Markup.Plain), Markup.Plain("<size=900>{1} renamed the guild: <br>{0}")], table.Chat[1..]);
        float[] lines = game.Root.GetBelow<GuildsChatMessageView>().Select(view => view.Object.Find("messageLabel")!.Rect.Size.Y).ToArray();
        // Equal heights show that the size tag has had no effect, since a line at 900 would tower
        // over the others.
        Assert.All(lines[..^1], height => Assert.Equal(lines[0], height));
        // The long word must be broken and take the height of seven to ten lines.
        Assert.InRange(lines[^1] / lines[0], 7, 10);
    }

    [Fact]
    public void After_a_restart_the_history_is_there_once_and_stands_still_for_who_reads_above()
    {
        using var table = new GuildTable();
        var game = table.Game;
        var owner = table.JoinGuildOf("Oswin");
        string[] history = [.. Enumerable.Range(0, 99).Select(number => $"{number}")];
        // The messages go straight into the server's store, so the game can know them only from
        // the history it loads after the restart.
        foreach (string text in history)
            game.Server!.Get<ChatStore>().Add(1, new(0, GuildChatMessageTypeEnum.Text, 0, GuildMemberTypeEnum.Admin, "Oswin", 7001, text));

        game.Get<GlobalStateController>().Restart();
        game.Run(5);
        table.OpenPage();
        // Each message must stand here once and in order, also if the history is requested more
        // than once on the way.
        Assert.Equal(history, table.Chat[1..]);
        var scroll = game.Root.GetBelow<ChatList>().Single().Scroll;
        // Zero is the lower end, so the page opens at the newest line. When the invitation arrives
        // the list must follow it down.
        Assert.Equal(0, scroll.NormalizedPosition.Y, .001);
        owner.Ask(new GuildCreateMatchCommand());
        game.Run(1);
        Assert.Equal(0, scroll.NormalizedPosition.Y, .001);

        // Now the reader is in the middle. One line is added and the invitation is taken away, and
        // message 50 must not move by more than half a unit.
        scroll.NormalizedPosition = new(0, .5f);
        var place = game.See("message_50").Rect.Position;
        owner.Send(new SendToGuildChatCommand { message = "new" });
        owner.Send(new GuildCancelMatchCommand());
        game.Run(1);
        Assert.Equal(place.Y, game.See("message_50").Rect.Position.Y, .5);
        Assert.Equal(["98", "new"], table.Chat[^2..]);
    }

    [Fact]
    public void The_guild_of_another_player_never_becomes_the_own_one()
    {
        using var table = new GuildTable();
        var game = table.Game;
        table.Meet(7001, "Oswin").Enter(new CreateGuildCommand { name = "Dawn Watch" });
        var controller = game.Get<GuildController>();
        using var impatient = new CancellationTokenSource();

        // Three requests overlap, and the first is given up before its answer. If that answer were
        // taken for the player's own, Dawn Watch would become his guild, though he is in none.
        var abandoned = controller.GetUserGuild(7001, impatient.Token);
        impatient.Cancel();
        var own = controller.UpdateGuild(default);
        var other = controller.GetUserGuild(7001, default);

        Assert.True(abandoned.IsCanceled);
        Assert.Equal("Dawn Watch", game.Await(other)!.Name);
        // The player's own request has ended well by the time the other is answered, so the null
        // below is a real result and not a missing one.
        Assert.True(own.IsCompletedSuccessfully);
        Assert.Null(table.Guild);
    }

    [Fact]
    public void A_message_without_a_type_or_with_a_known_id_is_dropped()
    {
        using var table = new GuildTable();
        var game = table.Game;
        table.JoinGuildOf("Oswin");
        game.ExpectErrors("Unknown chat message type Unknown", "Chat message 70 has come twice");
        // Id 70 comes twice, and the first one stays. 71 has no type, and the "Text" of 72 is
        // unknown because case counts. 73 is good and shows that the bad ones before it have not
        // stopped the chat.
        string[] pushes =
        [
            """{"type": "text", "id": 70, "timestamp": 5, "role": "Owner", "nickname": "Oswin", "message": "first", "sender_id": 7001}""",
            """{"type": "text", "id": 70, "message": "second"}""",
            """{"id": 71, "message": "third"}""",
            """{"type": "Text", "id": 72, "message": "fourth"}""",
            """{"type": "text", "id": 73, "role": "Admin", "message": "fifth"}""",
        ];

        foreach (string push in pushes) game.Get<QvCommandServer>().SimulateCommand<OnReceiveChatMessageCommand>(push);
        game.Run(1);

        Assert.Equal(["first", "fifth"], table.Chat[1..]);
        // The role "Admin" in a message is shown as a member; only "Owner" makes a leader.
        Assert.Equal("Member", game.Read("message_73/memberTypeLabel"));
        Assert.Equal("Leader", game.Read("message_70/memberTypeLabel"));
    }

    [Fact]
    public void A_refused_search_leaves_no_busy_sign()
    {
        using var table = new GuildTable();
        var game = table.Game;
        game.ExpectErrors("Error message received");
        table.Click("GuildsView/searchButton");
        // Without an answer the search stays under way, so the busy sign can be seen before the
        // refusal is played in.
        game.IsServerAsleep = true;
        game.Type("dawn");
        Assert.True(game.Has("SearchGuildPopupView/itemsThrobber"));

        // The error names the command that it answers; that is how it reaches the waiting search
        // and ends it.
        game.Fail(() => game.Get<QvCommandServer>().SimulateCommand(new OnErrorMessageCommand { command = "xserver.find_guild_by_name" }));
        Assert.False(game.Has("SearchGuildPopupView/itemsThrobber"));
    }

    [Fact]
    public void A_founding_with_a_price_that_is_too_high_offers_coins()
    {
        using var table = new GuildTable();
        var game = table.Game;
        var price = new PriceModel([new(CurrencyTypeEnum.Soft, 1_000_000)]);

        // The presenter is called directly, past the form, because the price is the test's own and
        // far above what the player has.
        game.Await(game.Get<CreateGuildPopupPresenter>().CreateGuild("Dawn Watch", 0, price, default));
        game.Run(1);

        // The shortage leads to the offer, and no guild may have been founded on the way.
        Assert.True(game.Has("NotEnoughMoneyPopupView"));
        Assert.Null(table.Guild);
    }

    [Fact]
    public void The_match_popup_keeps_its_time_within_bounds()
    {
        using var table = new GuildTable();
        var game = table.Game;
        game.Await(game.Get<GuildMatchPopupPresenter>().LoadAndShowWindow(default));
        var popup = game.Root.GetBelow<GuildMatchPopupView>().Single();
        float chosen = 0;
        // The chosen time leaves the popup only through this event, so the test has to listen
        // before it starts the match.
        popup.onMatchStart += (_, seconds) => chosen = seconds;
        game.Run(.5);

        // Nine clicks are more than the way down needs, so the time must stop at one minute. One
        // step up from there adds 30 seconds, which makes the 90 that the event reports.
        for (int click = 0; click < 9; click++) game.Click("timeStepper/downButton");
        Assert.Equal("01:00", game.Read("timeStepper/valueLabel"));
        table.Click("timeStepper/upButton", "startMatchButton");
        Assert.Equal(90, chosen);
    }
}
