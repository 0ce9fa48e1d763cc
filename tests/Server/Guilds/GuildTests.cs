/*
 * Lets several guests send guild commands to one server and checks who may do what, who hears of
 * it and what stays in the stores. The constructor founds guild 1 with an owner and a member,
 * while the stranger has no guild; tests log in further players themselves. Asking replaces what a
 * guest has heard, so an answer is read right after its own request, while pushes caused by others
 * pile up until the guest asks again or forgets.
 */
using Halden.Common;
using Halden.Guilds;
using Halden.Guilds.Commands;
using Halden.Match.Commands;
using Halden.Net;
using Quillfen.Stratum.Data;
using Server.Accounts;
using Server.Guilds;
using Server.Host;
using Server.Players;
using Guest = Tests.ServerAlone.Guest;

namespace Tests;

public sealed class GuildTests : IDisposable
{
    const long guild = 1, ownerId = 101, memberId = 102;

    readonly ServerAlone server = new("2026-01-01T12:00:00Z");
    readonly Guest owner, member, stranger;

    public GuildTests()
    {
        owner = LogIn(ownerId);
        member = LogIn(memberId);
        stranger = LogIn(103);
        // The spaces, the Cyrillic letters and the percent sign matter to later tests, which check
        // trimming, case and literal search against this name.
        Assert.True(owner.Commits(new CreateGuildCommand { name = " Заря 100% " }));
        Assert.True(member.Commits(new JoinGuildCommand { guildId = guild }));
        // A login gets the stored chat only once. Reading it here leaves just new messages for the
        // tests that expect a single one.
        Read(owner, ownerId);
        Read(member, memberId);
        member.Forget();
    }

    GuildStore Guilds => server.Get<GuildStore>();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Only_the_owner_rules_and_only_his_own_members()
    {
        // Owns a guild of his own, to show that an owner has no power over another guild.
        var rival = LogIn(104);
        Assert.True(rival.Commits(new CreateGuildCommand { name = "Rivals" }));
        var before = Guilds.Find(guild);
        IData[] orders =
        [
            new UpdateGuildCommand { guildId = guild, newName = "Mine" }, new DeleteGuildCommand { guildId = guild },
            new KickFromGuildCommand { userId = ownerId }, new KickFromGuildCommand { userId = memberId },
            new SetGuildOwnerCommand { userId = memberId },
        ];

        foreach (var sender in new[] { member, stranger, rival })
            Assert.All(orders, order => Assert.False(sender.Commits(order)));
        // The owner himself, a player without a guild and the owner of another guild.
        foreach (long target in new[] { ownerId, 103, 104 })
        {
            Assert.False(owner.Commits(new KickFromGuildCommand { userId = target }));
            Assert.False(owner.Commits(new SetGuildOwnerCommand { userId = target }));
        }
        Assert.Equal(before, Guilds.Find(guild));
    }

    /// <summary>
    /// The first name has one character after trimming, the second has 21. U+202E reverses the
    /// direction of text and U+3164 shows as a blank. The last name differs from the existing one
    /// only in case.
    /// </summary>
    [Theory]
    [InlineData("  a  ", "guild_name_length")]
    [InlineData("twenty-one characters", "guild_name_length")]
    [InlineData("?!?", "name_letter")]
    [InlineData("ab\ncd", "name_characters")]
    [InlineData("ab\u202Ecd", "name_characters")]
    [InlineData("\u3164\u3164\u3164", "name_characters")]
    [InlineData("зАРЯ 100%", "guild_name_taken")]
    public void A_refused_name_says_why(string name, string reason) =>
        Assert.Equal(reason, Refusal(stranger, new CreateGuildCommand { name = name }));

    [Fact]
    public void A_guild_with_a_name_from_before_the_rule_can_still_change()
    {
        const string blank = "\u3164\u3164\u3164";
        // Saved straight into the store, because a command would refuse this name. The update then
        // repeats it unchanged and must not be held up by the rule.
        Guilds.Save(Guilds.Find(guild)! with { Name = blank });
        Assert.True(owner.Commits(new UpdateGuildCommand { guildId = guild, newName = blank, minRating = 300 }));
    }

    [Fact]
    public void Joining_needs_a_free_player_the_rating_and_a_place()
    {
        var join = new JoinGuildCommand { guildId = guild };
        Assert.Equal("guild_refused_member", Refusal(member, join));
        Assert.Equal("guild_join_rating", Refusal(LogIn(104, rating: 249), join));
        // The new name differs from the guild's own only in case, so a guild must not count as the
        // one that has taken its name.
        Assert.True(owner.Commits(new UpdateGuildCommand { guildId = guild, newName = "ЗАРЯ 100%", minRating = 500 }));
        Assert.Equal("guild_join_rating", Refusal(LogIn(105, rating: 499), join));
        // Adds 27 members to the owner and the first member, which makes 29. Player 106 takes the
        // thirtieth place, and the stranger, whose rating of 600 would do, finds the guild full.
        for (int id = 200; id < 227; id++) Guilds.AddMember(guild, id);

        Assert.True(LogIn(106, rating: 500).Commits(join));
        Assert.Equal("guild_join_full", Refusal(stranger, join));
        stranger.Ask(new GetRecommendedGuildsCommand());
        Assert.Empty(stranger.HeardOf<OnGetRecommendedGuildsCommand>().Single().guilds);
    }

    /// <summary>
    /// The name is "Заря 100%". As wildcards of an SQL pattern, "%" in "З%1" and "_" would both
    /// match it; taken literally, neither is found. The first text shows that case is ignored for
    /// Cyrillic letters too.
    /// </summary>
    [Theory]
    [InlineData("аРя", 1)]
    [InlineData("0%", 1)]
    [InlineData("З%1", 0)]
    [InlineData("_", 0)]
    public void A_search_takes_its_text_literally(string text, int found)
    {
        stranger.Ask(new SearchGuildsCommand { text = text });
        Assert.Equal(found, stranger.HeardOf<OnSearchGuildsCommand>().Single().results.Length);
    }

    [Fact]
    public void The_best_member_inherits_and_the_last_one_dissolves()
    {
        // Joins after the other member but has the higher rating, so it is the rating that decides
        // who inherits.
        var best = LogIn(104, rating: 900);
        best.Commits(new JoinGuildCommand { guildId = guild });

        Assert.True(owner.Commits(new LeaveGuildCommand()));
        Assert.Equal(104, Guilds.Find(guild)!.Owner.Value);
        // Moving the account takes 104 out of the guild without handing the place to 103, so the
        // remaining member becomes owner.
        server.Get<Turns>().Run(() => server.Get<AccountStore>().Move(104, 103));
        Assert.Equal(memberId, Guilds.Find(guild)!.Owner.Value);
        Assert.True(member.Commits(new LeaveGuildCommand()));

        Assert.Null(Guilds.Find(guild));
        Assert.Empty(server.Get<ChatStore>().All(guild));
    }

    [Fact]
    public void The_chat_reaches_members_only()
    {
        Assert.Empty(Read(stranger, 103, guild));
        // Asks by the owner's id instead of the guild's, a second way to the guild that must not
        // show its chat either.
        Assert.Empty(Read(stranger, ownerId));
        stranger.Ask(new SendToGuildChatCommand { message = "let me in" });
        Assert.Empty(Texts(member));

        owner.Commits(new KickFromGuildCommand { userId = memberId });
        owner.Ask(new SendToGuildChatCommand { message = "at last" });

        Assert.Equal(["at last"], Texts(owner));
        // Single also proves that the dismissed member did not hear the owner's message that
        // followed.
        Assert.Equal(GuildChatMessageTypeEnum.RemoveUser, member.HeardOf<OnReceiveChatMessageCommand>().Single().type);
        Assert.Empty(stranger.HeardOf<OnReceiveChatMessageCommand>());
    }

    [Fact]
    public void Messages_are_limited_in_length_and_pace()
    {
        // The blank text and the one of 201 characters are dropped and do not count towards the
        // pace. Five messages pass at the same moment, the sixth is dropped, and after ten seconds
        // there is room again.
        string[] written = ["  ", new('a', 201), "1", " 2 ", "3", "4", "5", "6"];
        foreach (string text in written) owner.Ask(new SendToGuildChatCommand { message = text });
        server.RunUntil("2026-01-01T12:00:10Z");
        owner.Ask(new SendToGuildChatCommand { message = "7" });

        Assert.Equal(["1", "2", "3", "4", "5", "7"], Texts(member));
    }

    [Fact]
    public void The_last_hundred_messages_outlive_the_server_and_come_once()
    {
        for (int number = 0; number < 110; number++)
        {
            // Spaces the messages ten seconds apart to stay within the pace limit: number 109 is
            // sent at 13:18:10.
            server.RunUntil($"2026-01-01T13:{number / 6:00}:{number % 6}0Z");
            owner.Ask(new SendToGuildChatCommand { message = $"{number}" });
        }
        // An open invitation must neither come back after the restart nor take one of the hundred
        // places.
        Invite(owner);
        server.StayOffUntil("2026-01-01T13:20:00Z");
        var again = server.LogIn(memberId);

        Assert.Equal(100, Read(again, memberId).Length);
        Assert.Equal(Enumerable.Range(10, 100).Select(number => $"{number}"), Texts(again));
        Assert.Empty(Read(again, memberId));
    }

    [Fact]
    public void The_first_other_member_gets_the_battle()
    {
        var late = LogIn(104);
        late.Commits(new JoinGuildCommand { guildId = guild });
        Read(late, 104);
        var accept = Invite(owner);
        Assert.Equal("guild_battle_busy", Refusal(owner, new GuildCreateMatchCommand()));
        stranger.Ask(accept);
        Assert.Equal(["guild.match_canceled"], stranger.Heard);
        // Drops the error of the refused second invitation, so that only the start of the battle
        // is left to compare.
        owner.Forget();

        member.Ask(accept);
        late.Ask(accept);

        Assert.Equal(["find.enemy"], owner.Heard);
        Assert.Equal(["find.enemy"], member.Heard);
        Assert.Equal(accept.matchKey, late.HeardOf<OnGuildMatchCanceledCommand>().Single().matchKey);
    }

    [Theory]
    [InlineData("cancel")]
    [InlineData("expiry")]
    [InlineData("dismissal")]
    [InlineData("new login")]
    [InlineData("search")]
    public void An_invitation_ends_for_everybody(string end)
    {
        var accept = Invite(member);
        switch (end)
        {
            case "cancel": member.Ask(new GuildCancelMatchCommand()); break;
            case "expiry": server.RunUntil("2026-01-01T12:05:00Z"); break;
            case "dismissal": owner.Commits(new KickFromGuildCommand { userId = memberId }); break;
            // The old connection is the one checked below, so it has to hear of the end although a
            // newer one has replaced it.
            case "new login": server.LogIn(memberId); break;
            case "search":
                member.Commits(new StartFindMatchCommand { usedDeck = "0" });
                // This request drops what the owner heard before, so the cancellation counted
                // below is the answer to accepting too late.
                owner.Ask(accept);
                break;
        }

        Assert.Equal(accept.matchKey, owner.HeardOf<OnGuildMatchCanceledCommand>().Single().matchKey);
        Assert.Contains("guild.match_canceled", member.Heard);
        Assert.DoesNotContain(server.Get<ChatStore>().All(guild), message => message.Type == GuildChatMessageTypeEnum.Match);
    }

    /// <summary>
    /// The rating is set after the login. Its default is enough to join the guild while the minimum
    /// is unchanged.
    /// </summary>
    Guest LogIn(PlayerId id, int rating = 600)
    {
        var guest = server.LogIn(id);
        server.Get<PlayerStore>().Rate(id, rating);
        return guest;
    }

    /// <summary>Asks for a guild, and gives the messages that come with it.</summary>
    static OnReceiveChatMessageCommand[] Read(Guest guest, long user, long guildId = GuildData.None)
    {
        // Without a guild id the server looks the guild up by the user.
        guest.Ask(new GetGuildInfoCommand { guildId = guildId, userId = user });
        return guest.HeardOf<OnReceiveChatMessageCommand>();
    }

    static string[] Texts(Guest guest) =>
        [.. guest.HeardOf<OnReceiveChatMessageCommand>().Select(push => (string)push.GetRaw()["message"]!)];

    static GuildJoinMatchCommand Invite(Guest inviter)
    {
        Assert.True(inviter.Commits(new GuildCreateMatchCommand()));
        // The inviter hears his own invitation as a chat message, and its key is what others need
        // to accept.
        return new() { matchKey = (string)inviter.HeardOf<OnReceiveChatMessageCommand>().Single().GetRaw()["match_key"]! };
    }

    static string? Refusal(Guest guest, IData command)
    {
        // The command must fail first; Single then demands exactly one error as its answer.
        Assert.False(guest.Commits(command));
        return guest.HeardOf<OnErrorMessageCommand>().Single().local_key;
    }
}
