using Halden.Scenarios.Missions;
using Server.Combat;
using Server.Host;
using Server.Matches;

namespace Server.Missions;

/// <summary>A duel whose opponent follows a script. It is never resumed: who leaves it takes the lesson again.</summary>
sealed class MissionMatch : Match
{
    public MissionMatch(MatchPlan plan, Mission mission, Battle battle, Schedule schedule, Clients clients)
        : base(plan, battle, schedule, clients)
    {
        Mission = mission;
        Script = new(battle, mission.Rules.script, Send);
        Finished += Script.EndHeldSteps;
    }

    public Mission Mission { get; }
    public ScriptRunner Script { get; }
    public Seat Seat => Seats[0];

    /// <summary>A new connection would get the battlefield, but not the steps that hold it.</summary>
    protected override bool CanBeRejoined => false;

    public override void Play(Seat seat, PlayedCard card)
    {
        if (!Script.Allows(card)) throw new Refusal("The lesson asks for something else");
        base.Play(seat, card);
        Script.OnCardPlayed();
    }

    protected override void Start()
    {
        base.Start();
        Script.Advance();
    }

    /// <summary>The script stops and starts the battle only here, so that a pause is as long as on the client.</summary>
    protected override void Step()
    {
        if (!Script.IsStopped) base.Step();
        if (IsOver) return;
        Script.Advance();
        Flush();
    }

    /// <summary>The script has weakened the opponent, so the match as it stands would be a win for nothing.</summary>
    protected override void OnDeserted() => Resign(Seat);

    /// <summary>Sends the news of the battle before a step, which may point at something new.</summary>
    void Send(OnMissionCommand step)
    {
        Flush();
        Seat.Client?.Send(step);
    }
}
