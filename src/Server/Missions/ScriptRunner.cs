using Halden.Scenarios.Missions;
using Newtonsoft.Json.Linq;
using Server.Combat;

namespace Server.Missions;

/// <summary>Follows a mission's script: moves the opponent, sends the client its steps, and says when the battle stands.</summary>
sealed class ScriptRunner
{
    /// <summary>Seconds of play before the first line, and after each card that the player was asked for.</summary>
    const double Breath = .5;
    /// <summary>Seconds after which a line no longer waits for something to happen in the battle.</summary>
    const double Patience = 30;

    readonly Battle battle;
    readonly Action<OnMissionCommand> send;
    /// <summary>Its current value is the condition for which the script waits.</summary>
    readonly IEnumerator<Func<bool>> progress;
    readonly List<int> heldSteps = [];
    int lastStepId;
    long lastKey;
    bool isTapped;
    ScriptLine? awaitedPlay;

    public ScriptRunner(Battle battle, ScriptLine[] script, Action<OnMissionCommand> send)
    {
        this.battle = battle;
        this.send = send;
        progress = Follow(script).GetEnumerator();
    }

    /// <summary>The battle stands until the player has tapped or played.</summary>
    public bool IsStopped => heldSteps.Count > 0;
    /// <summary>The script has ended, and the player may play what he likes.</summary>
    public bool IsOver { get; private set; }

    Side Player => battle.Sides[0];
    Side Opponent => battle.Sides[1];

    /// <summary>Goes on as far as it can.</summary>
    public void Advance()
    {
        while (!IsOver && progress.Current?.Invoke() != false) IsOver = !progress.MoveNext();
    }

    /// <summary>Old and unknown keys mean nothing.</summary>
    public void Answer(long key) => isTapped |= key == lastKey;

    public bool Allows(PlayedCard card) =>
        IsOver || (awaitedPlay is { } line && card.Card == line.card && (line.isAnywhere || card.Cell == line.Cell));

    public void OnCardPlayed() => awaitedPlay = null;

    public void EndHeldSteps()
    {
        foreach (int id in heldSteps) Send("EndStep", new { id });
        heldSteps.Clear();
    }

    IEnumerable<Func<bool>> Follow(ScriptLine[] script)
    {
        LockHand(true);
        yield return () => battle.IsDue(battle.Settings.startDelay + Breath);
        foreach (var wait in script.SelectMany(Follow)) yield return wait;
        LockHand(false);
    }

    IEnumerable<Func<bool>> Follow(ScriptLine line) => line.verb switch
    {
        ScriptLine.Verb.Say => Say(line),
        ScriptLine.Verb.Play => AskForCard(line),
        ScriptLine.Verb.Build => Build(line),
        ScriptLine.Verb.SetHealth => SetHealth(line),
        ScriptLine.Verb.Wait => [After(line.seconds)],
        ScriptLine.Verb.WaitActive => [Until(() => battle.Field.TowerAt(line.Cell) is { IsActive: true })],
        ScriptLine.Verb.WaitGone => [Until(() => battle.Field.TowerAt(line.Cell) == null)],
        _ => [Until(() => Opponent.Pawns.Count == 0)],
    };

    IEnumerable<Func<bool>> Say(ScriptLine line)
    {
        Hold("Pause", new { });
        if (line is { elements: [], area: null }) Hold("ShowMascot", new { l10n_key = line.text, show_timer = true });
        else Hold("ShowMessageBox", new { l10n_key = line.text, line.pos });
        foreach (string element in line.elements) Hold("HighlightUIElement", new { element_name = element });
        if (line.area != null) Hold("ShowHighlightArea", new { highlight_area = line.area });
        isTapped = false;
        lastKey++;
        Send("WaitTap", new { await_cb_key = lastKey });
        yield return () => isTapped;
        EndHeldSteps();
    }

    IEnumerable<Func<bool>> AskForCard(ScriptLine line)
    {
        int price = battle.Content.Stats(line.card!, Player.Contender.CardLevel(line.card!)).Mana;
        yield return () => Player.Mana >= price;
        LockHand(false);
        Hold("Pause", new { });
        Hold("ShowMessageBox", new { l10n_key = line.text, line.pos });
        string mode = line.isAnywhere ? "CardStrictPosFree" : "AllStrict";
        Send("MapPointer", new { card_name = line.card, mode, coord = new[] { line.Cell.X, line.Cell.Y } });
        awaitedPlay = line;
        yield return () => awaitedPlay == null;
        EndHeldSteps();
        yield return After(Breath); // The pointer lifts every lock when it ends, so the new lock must come later.
        LockHand(true);
    }

    IEnumerable<Func<bool>> Build(ScriptLine line)
    {
        var feeder = line.Feeder is { } cell ? battle.Field.TowerAt(cell) : Opponent.Nexus;
        if (feeder != null && battle.Field.TowerAt(line.Cell) == null)
            battle.CardPlay.Place(Opponent, battle.Content.Stats(line.card!, 1), line.Cell, feeder);
        return [];
    }

    IEnumerable<Func<bool>> SetHealth(ScriptLine line)
    {
        if (battle.Field.TowerAt(line.Cell) is { } tower) battle.HealthRules.SetHealth(tower, line.health);
        return [];
    }

    Func<bool> After(double seconds)
    {
        double end = battle.Now + seconds;
        return () => battle.IsDue(end);
    }

    Func<bool> Until(Func<bool> hasHappened)
    {
        var isLate = After(Patience);
        return () => hasHappened() || isLate();
    }

    void LockHand(bool isLocked) => Send("LockHand", new { @lock = isLocked });

    /// <summary>Sends a step that stays until the line is over.</summary>
    void Hold(string step, object data)
    {
        lastStepId++;
        heldSteps.Add(lastStepId);
        var payload = JObject.FromObject(data);
        payload["step_id"] = lastStepId;
        send(new() { command = step, payload = payload, stepId = lastStepId });
    }

    void Send(string step, object data) => send(new() { command = step, payload = JObject.FromObject(data) });
}
