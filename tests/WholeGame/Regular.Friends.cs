/*
 * Takes the player through what he does with others: his name, his guild, its chat, a friendly
 * duel, a linked account and the leaderboard. The player acts through windows, while the friend
 * sends his commands straight from a GuildTable.Mate, with Fate at rest. The guild must be founded
 * before the friend can join it, and he must have joined before the two fight.
 */
using Halden.Guilds;
using Halden.Guilds.Commands;
using Halden.Match.Commands;
using Server.Host;

namespace Tests;

sealed partial class Regular
{
    const long friend = 7001;

    public GuildModel? Guild => Game.Get<GuildService>().GetUserGuild();
    /// <summary>
    /// Counts the rows of the whole table, not those of one player: one row means unlinked, two
    /// mean linked.
    /// </summary>
    public bool IsLinked => Game.Server!.Get<Database>().Query("select count(*) from logins", row => row.GetInt32(0))[0] > 1;

    public void TakesTheName(string name) => Do("takes a name", () => Record.Nickname == name, () =>
    {
        Click("TopBarView/auto", "nickNameButton");
        Game.Type(name);
    });

    public void FoundsAGuild(string name) => Do("founds a guild", () => Guild?.Name == name, () =>
    {
        Click("tab_guilds", "createButton", "nameInput");
        Game.Type(name);
        Game.Run(2);
    });

    public void IsJoinedByAFriend() => Do("is joined by a friend", () => Guild!.MembersNumber == 2, () =>
    {
        Click("tab_guilds");
        WithFriend(mate =>
        {
            mate.Enter(new JoinGuildCommand { guildId = Guild!.Id });
            mate.Quit();
        });
    });

    public void WritesToHisGuild(string text)
    {
        int Copies() => new GuildTable(Game).Chat.Count(line => line == text);
        Do("writes to his guild", () => Copies() > 0, () =>
        {
            Click("tab_guilds", "messageButton");
            Game.Type(text);
        });
        // The step is content with one copy or more, so this is what finds a message sent twice
        // after a mishap. The text must be new to the chat.
        Assert.Equal(1, Copies());
    }

    public void FightsHisFriend() => Do("fights his friend", () =>
    {
        ending = Ending.Win;
        Click("tab_guilds", "matchButton", "ConfirmPopupView/confirmButton");
        WithFriend(mate =>
        {
            mate.Send(new GetGuildInfoCommand { guildId = GuildData.None, userId = friend });
            if (!mate.IsInvited && Fate.HasStruck)
            {
                mate.Quit();
                throw new Interruption(); // A cut has taken the invitation back.
            }
            // The invitation's key only joins; the key to get ready with is read from the created
            // match, after Follow.
            mate.Send(new GuildJoinMatchCommand { matchKey = mate.LastInvitation });
            mate.Follow();
            mate.GetReady(mate.Last<OnMatchCreatedCommand>().data.matchKey);
        });
    });

    public void LinksAnAccount() => Do("links an account", () => IsLinked, () =>
    {
        Click("hamburgerButton", "settingsButton", "loginGoogleButton");
        // The game asks for no second key when a mishap has come between the first one and the link.
        WaitFor("the account", () => IsLinked || IsReady("newAccountButton"));
        if (!IsLinked) PracticePlayers.MakeAccount(Game);
    });

    public void LooksAtTheLeaderboard() => Do("looks at the leaderboard", () =>
    {
        Game.OpenLeaderboard();
        WaitFor("his name", () => new Shopper(Game).Reads(Record.Nickname));
    });

    /// <summary>The friend has no windows, and so would not get over a mishap.</summary>
    void WithFriend(Action<GuildTable.Mate> deed)
    {
        // Resting stops new mishaps only. Fate still counts down a cut that has begun and mends
        // the line, so the wait below can end.
        Fate.IsResting = true;
        WaitFor("the line", () => IsConnected);
        deed(new GuildTable(Game).Meet(friend, "Bram", Record.Rating));
        Fate.IsResting = false;
    }
}
