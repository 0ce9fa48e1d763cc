using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using Server.Combat;
using Server.Combat.Modes;
using Server.Host;
using Server.Matches;

namespace Server.Survival;

/// <summary>A siege with its one player. It can be paused, keeps its save up to date, and is frozen when he leaves.</summary>
sealed class SurvivalMatch : Match
{
    const int StepsBetweenSaves = 20;
    /// <summary>After a longer cut in the battle the client's clock is too far off, and no message can put it right.</summary>
    static readonly TimeSpan LongestCut = TimeSpan.FromSeconds(5);

    readonly SavedMatchStore saves;
    readonly Schedule schedule;
    readonly TimeProvider time;
    /// <summary>Seconds. The lifetime of a save runs only while nobody plays it.</summary>
    readonly long timeLeft;
    readonly bool isResumed;
    SavedMatch saved;
    /// <summary>For so many steps a resumed battle still stands, while the client plays its intro again.</summary>
    int introSteps;
    bool isPaused, isFrozen;
    IDisposable? cut;

    /// <param name="saved">Is stored when the match starts.</param>
    public SurvivalMatch(
        MatchPlan plan, Siege siege, SavedMatch saved, SavedMatchStore saves, Schedule schedule, Clients clients, TimeProvider time)
        : base(plan, siege.Battle, schedule, clients)
    {
        Siege = siege;
        this.saved = saved;
        this.saves = saves;
        this.schedule = schedule;
        this.time = time;
        timeLeft = Math.Max(0, saved.EndTime - Now);
        isResumed = Battle.Steps > 0;
        introSteps = isResumed ? Battle.StartSteps : 0;
    }

    public Siege Siege { get; }
    public string RegionId => saved.RegionId;
    public int? PaidSeconds => saved.PaidSeconds;
    public Seat Seat => Seats[0];
    long Now => time.GetUtcNow().ToUnixTimeSeconds();
    bool IsRunning => HasStarted && !IsOver && !isFrozen;

    protected override bool CanBeRejoined => false;

    public override void Play(Seat seat, PlayedCard card)
    {
        try
        {
            if (!IsRunning || isPaused || introSteps > 0) throw new Refusal("The match is not running");
            base.Play(seat, card);
        }
        catch (Refusal) when (card.IsBonus)
        {
            // The client puts the refused card back, though a newer one may have replaced it. A refusal itself can't send anything.
            schedule.After(TimeSpan.Zero, ResendBonusCard);
            throw;
        }
        Save(card);
    }

    /// <summary>Only cards are recorded, so the match can't be played again: its save runs out when it is left.</summary>
    public override void Cheat(Action<Battle> change)
    {
        base.Cheat(change);
        saved = saved with { Digest = "" };
        Save();
    }

    public override void Pause(bool isPaused)
    {
        this.isPaused = isPaused;
        if (isPaused) Save();
    }

    /// <summary>The save stays at the moment of a cut: who does not come back loses nothing that he has not seen.</summary>
    public override void Reach(Seat seat, bool isReached)
    {
        Save();
        seat.IsAway = !isReached;
        cut?.Dispose();
        cut = isReached || !HasStarted ? null : schedule.After(LongestCut, () => Resign(seat));
    }

    public override void Leave(Seat seat, bool onPurpose)
    {
        Save();
        seat.Leave();
        if (HasStarted || onPurpose) Resign(seat);
    }

    /// <summary>Nobody gives up a siege: it is kept for later.</summary>
    public override void Resign(Seat seat)
    {
        if (!HasStarted) Abort();
        if (!IsRunning) return;
        Save();
        isFrozen = true;
        Suspend(new OnPveMatchDestroyCommand { result = MatchResultEnum.Frozen });
    }

    protected override OnMatchStartCommand Describe(PlayerFeed feed) =>
        isResumed ? SiegeSnapshot.Resumed(Siege, feed) : base.Describe(feed);

    protected override void Start()
    {
        base.Start();
        Save();
    }

    protected override void Step()
    {
        if (isPaused) return;
        if (introSteps > 0)
        {
            introSteps--;
            if (introSteps == 0) SendNow(SiegeSnapshot.Routes(Siege));
            return;
        }
        base.Step();
        if (Battle.Steps % StepsBetweenSaves == 0) Save();
    }

    /// <param name="played">A card that was played just now.</param>
    void Save(PlayedCard? played = null)
    {
        if (!IsRunning || Seat.IsAway) return;
        var latest = saved with { Steps = Battle.Steps, EndTime = Now + timeLeft, Score = SiegeScore.Of(Siege) };
        schedule.Save(() =>
        {
            if (played != null) saves.Add(latest.Player, new(latest.Steps, played));
            saves.Save(latest);
        }, StopUnlessSaved);
    }

    /// <summary>On a full disk the player goes on later, from the last save.</summary>
    void StopUnlessSaved(Exception? error)
    {
        if (error == null || !IsRunning) return;
        isFrozen = true;
        EngineConsole.LogException(error);
        Suspend(Explain(error));
    }

    void ResendBonusCard()
    {
        if (Siege.Player.BonusCard is { } card) SendNow([new OnBonusCardCommand { cardId = new(card) }]);
    }

    void SendNow(IEnumerable<IData> messages)
    {
        foreach (var message in messages) Seat.Client?.Send(message);
    }
}
