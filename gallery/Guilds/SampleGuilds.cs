/*
 * Founds guilds and their members straight in the server's store, then has the client fetch them.
 * FoundAll fills the list of recommended guilds and must come before OpenPage, which loads that
 * list. Enter puts the player into a guild of his own and refreshes the client's copy, after which
 * Own can be read. Post takes another way: it hands the client a chat command as if the server had
 * sent it, and stores nothing. Player and message ids are counted per instance.
 */
using Engine;
using Gallery.Progression;
using Halden.Common;
using Halden.Guilds;
using Halden.Guilds.Commands;
using Halden.Net;
using Halden.Ui.Main;
using Quillfen.Network.Http;
using Quillfen.Stratum.Data;
using Server.Guilds;

namespace Gallery.Guilds;

/// <summary>Founds guilds on the sample player's server, and writes into his chat.</summary>
public sealed class SampleGuilds(Scope scope)
{
    static readonly string[] names =
    [
        "Dawn Watch", "Tin Soldiers", "Орден шестерёнки", "The Very Long Fellows",
        "<size=900>Bob", "Cork & Felt", "Night Shift", "Oaks",
    ];

    readonly SampleStanding standing = new(scope);
    readonly GuildStore store = ((ServiceLink)scope.Get<IRequestResponseManager>()).Server!.Get<GuildStore>();
    /// <summary>
    /// NewPlayer counts up before use, so the first player made is 2. In a fresh sample,
    /// Enter(asOwner: false) makes him the founder, which is why Post gives player 2 the admin's
    /// role.
    /// </summary>
    long lastPlayer = 1, lastMessage;

    public PlayerId Self => standing.Self;
    public GuildModel Own => scope.Get<GuildService>().GetUserGuild()!;

    public void FoundAll()
    {
        // Minimum ratings go 0, 500, 1000 and over again; members go 29, 25, 21 down to 1 for the
        // eighth name, a guild with its owner alone.
        foreach (var (index, name) in names.Index()) Found(name, index % 3 * 500, NewPlayer(), members: 29 - 4 * index);
    }

    public async Task Enter(bool asOwner)
    {
        standing.AddPlayer(Self, 2047);
        long guild = Found(names[0], 500, asOwner ? Self : NewPlayer(), members: 11);
        // A player who isn't the owner joins as the twelfth member.
        if (!asOwner) store.AddMember(guild, Self);
        await scope.Get<GuildController>().UpdateGuild(default);
    }

    public async Task OpenPage(int rating = 1240)
    {
        await standing.Reach(rating, rating, claimedUpTo: rating);
        var main = scope.Get<MainPresenter>();
        await main.LoadAndShowWindow(default);
        main.GetView()!.Object.Get<MainView>()!.JumpTo(MainView.GuildTab, immediate: true);
        await scope.Get<GuildController>().UpdateRecommendedGuilds(silent: false, default);
    }

    public void Post(GuildChatMessageTypeEnum type, PlayerId player, string nickname, string text, int secondsAgo)
    {
        long time = scope.Get<Clock>().Utc.ToUnixTimeSeconds() - secondsAgo;
        var role = player == 2 ? GuildMemberTypeEnum.Admin : GuildMemberTypeEnum.Member;
        var message = new ChatMessage(++lastMessage, type, time, role, nickname, player, text);
        scope.Get<QvCommandServer>().SimulateCommand<OnReceiveChatMessageCommand>($"{message.Write(scope.Get<DataParser>())}");
    }

    long Found(string name, int minRating, PlayerId owner, int members)
    {
        long guild = store.Create(name, minRating, owner);
        // Starts at 1 because the owner already counts as a member.
        for (int member = 1; member < members; member++) store.AddMember(guild, NewPlayer());
        return guild;
    }

    PlayerId NewPlayer()
    {
        lastPlayer++;
        // Ratings lie between 307 and 2250: player 2 gets 2250 - 2 * 67 = 2116, player 29 gets
        // 307, and player 30 starts again at 2250.
        standing.AddPlayer(lastPlayer, 2250 - (int)(lastPlayer % 30) * 67);
        return lastPlayer;
    }
}
