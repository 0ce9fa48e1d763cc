using Engine;
using Halden.Data.Profile;
using Halden.Guilds;
using Halden.Guilds.Chat;
using Halden.Guilds.Commands;
using Halden.Shops.OfferPopup;
using Quillfen.Stratum.Data;

namespace Tests;

/// <summary>The player on his guild page, and other players of the same server.</summary>
sealed class GuildTable : IDisposable
{
    public GuildTable(int rating = 1200)
    {
        Game = SignedIn.EnterMenu();
        Game.Reach(rating);
        OpenPage();
    }

    /// <summary>For a game that runs already.</summary>
    public GuildTable(HeadlessGame game) => Game = game;

    public HeadlessGame Game { get; }
    public GuildModel? Guild => Game.Get<GuildService>().GetUserGuild();

    /// <summary>The texts of the chat's messages, from top to bottom.</summary>
    public string[] Chat =>
        [.. Game.Root.GetBelow<GuildsBaseChatMessageView>().Select(view => view.Object.Find("messageLabel")!.Get<Text>()!.Value)];

    public void Dispose() => Game.Dispose();

    /// <summary>At home the gifts of his leagues and an offer may wait for the player.</summary>
    public void OpenPage()
    {
        Game.Get<OfferPopupPresenter>().CloseWindow();
        Game.TakeAllRewards();
        Click("tab_guilds");
    }

    public void Click(params string[] names)
    {
        foreach (string name in names)
        {
            Game.Click(name);
            Game.Run(.6);
        }
    }

    public Mate Meet(long id, string nickname, int rating = 600)
    {
        var mate = new Mate(Game, id);
        Game.Players().Rate(id, rating);
        mate.Send(new SaveUserCommand { name = nickname });
        return mate;
    }

    /// <summary>Another player founds a guild, and the player joins it.</summary>
    public Mate JoinGuildOf(string nickname)
    {
        var founder = Meet(7001, nickname);
        founder.Enter(new CreateGuildCommand { name = "Dawn Watch" });
        Game.Await(Game.Get<GuildController>().JoinGuild(1, default));
        Game.Run(.6);
        return founder;
    }

    public sealed class Mate(HeadlessGame game, long id) : MatchPlayer(game.Join(id), id, game.Run)
    {
        public bool IsInvited => Invitations.Any();
        public string LastInvitation => (string)Invitations.Last().GetRaw()["match_key"]!;

        IEnumerable<OnReceiveChatMessageCommand> Invitations =>
            Heard.OfType<OnReceiveChatMessageCommand>().Where(push => push.type == GuildChatMessageTypeEnum.Match);

        /// <summary>Founds or joins a guild, and reads its chat.</summary>
        public void Enter(IData wish)
        {
            Assert.True(Ask(wish));
            Send(new GetGuildInfoCommand { guildId = GuildData.None, userId = Id });
        }

        protected override void HearMore() => Hear<OnReceiveChatMessageCommand>();
    }
}
