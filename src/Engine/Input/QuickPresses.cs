namespace Engine;

/// <summary>
/// Presses that quickly follow one another, at one spot or by one key. They are meant for what the player saw before the
/// first of them, until he pauses or insists.
/// </summary>
public sealed class QuickPresses
{
    /// <summary>Whoever has pressed in vain, and presses again after so many seconds, has seen what is there now.</summary>
    internal const double SecondLookTime = .35;

    /// <summary>Whoever has pressed one thing in vain for so many seconds, without a pause, means it.</summary>
    public const double InsistTime = .8;

    Press firstOfTarget;
    double? lastTime;

    internal Press First { get; private set; }

    static Clock Clock => Loop.Current.Clock;

    /// <summary>Called for each press of a key: whether it is meant for the button that it would press now.</summary>
    public bool IsMeant(Button button)
    {
        var press = new Press(Clock.Real, Frame: 0, button.Object, button.Renewals);
        Add(press, isQuick: Follows(SecondLookTime));
        return press.Meets(First);
    }

    /// <summary>
    /// Whether a press that begins now follows the last one within so many seconds. What comes during a long frame is read at
    /// its end, so the new press counts from the frame's beginning: also on a slow machine quick presses are quick.
    /// </summary>
    internal bool Follows(double seconds) => Clock.Unscaled - lastTime < seconds;

    internal void Add(Press press, bool isQuick)
    {
        if (!isQuick || !press.Meets(firstOfTarget)) firstOfTarget = press;
        if (!isQuick || Clock.Unscaled - firstOfTarget.Time >= InsistTime) First = press;
        lastTime = press.Time;
    }

    /// <summary>The next press is the first of others.</summary>
    internal void End() => lastTime = null;
}

/// <param name="Time">When it was read.</param>
/// <param name="Frame">The number of the last frame before, whose picture the player saw.</param>
/// <param name="Target">What was there to take it.</param>
/// <param name="Renewals">Of the target, if it is a button.</param>
readonly record struct Press(double Time, long Frame, SceneObject? Target, int? Renewals)
{
    /// <summary>Whether both were for the same.</summary>
    public bool Meets(Press other) => Target == other.Target && Renewals == other.Renewals;
}
