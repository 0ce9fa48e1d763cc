using Halden.Data.Profile;
using Halden.Match.Commands;
using Halden.Pve;
using Halden.Services.Ads;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Combat.Bot;
using Server.Combat.Modes;
using Server.Matches;
using Server.Players;
using Server.Survival;

namespace Tests;

/// <summary>A player of survival without a battlefield. He looks into the server's battle to choose his cards.</summary>
/// <remarks>Each new one is the same player, who signs in anew.</remarks>
sealed class Survivor(Joined game) : MatchPlayer(game, id)
{
    const long id = 1001;

    readonly Joined game = game;

    protected override void HearMore()
    {
        Hear<OnSyncPveCommand>();
        Hear<OnPvEStartCommand>();
        Hear<OnPveMatchDestroyCommand>();
        Hear<OnBonusCardCommand>();
        Hear<OnEntityCaptureCommand>();
        Hear<OnEntitySetRouteCommand>();
        Hear<OnAdRequestedCommand>();
        Hear<OnUserStatCommand>();
    }

    /// <summary>Of the match that he entered last.</summary>
    public Siege Siege { get; private set; } = null!;

    /// <summary>A new player whose rating has just opened the first region.</summary>
    public static Survivor Qualified(Joined game)
    {
        var player = new Survivor(game);
        var players = game.Server.Get<PlayerStore>();
        var record = players.Get(id);
        record.MaxRating = 100;
        players.Save(record);
        return player;
    }

    public OnSyncPveCommand Sync()
    {
        Assert.True(Ask(new ForceSyncPveCommand()));
        return Last<OnSyncPveCommand>();
    }

    public void Start(string region = "lawn") => Enter(new StartPvECommand { usedDeck = "0", region = region });
    public void Resume() => Enter(new ResumePvECommand());

    public void Leave()
    {
        GiveUp();
        game.Run(.3);
    }

    /// <summary>Plays as one who goes out for springs and camps.</summary>
    public void PlayUntil(Func<bool> isReached)
    {
        var defender = new Defender(Siege, DefenderStyle.Roamer, new(1));
        while (!isReached())
        {
            Assert.Null(Siege.Battle.Result);
            if (defender.Think() is { } card) Play(card);
            else game.Run(.1);
        }
    }

    /// <summary>Whether the server takes the card.</summary>
    public bool Play(PlayedCard card)
    {
        int position = Siege.Battle.Field.Grid.GetIndex(card.Cell!.Value);
        return Ask(card.IsSpell
            ? new CastSpellCommand { sourceId = new(card.Card!), position = position }
            : new CreateEntityCommand { sourceId = new(card.Card!), position = position, payload = new() { useBonusCard = card.IsBonus } });
    }

    void Enter(IData start)
    {
        Heard.Clear();
        Send(start);
        var answer = Last<OnPvEStartCommand>();
        Siege = ((SurvivalMatch)game.Server.Get<Matches>().Of(id)!).Siege;
        Connect(answer.backend, answer.match.matchKey);
        GetReady(answer.match.matchKey);
        Assert.Single(Heard.OfType<OnServerReadyCommand>());
    }
}
