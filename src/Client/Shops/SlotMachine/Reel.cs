using System.Numerics;
using Engine;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.SlotMachine;

/// <summary>
/// One reel of the toy machine: it winds back, spins, slows down onto the symbol that it was told, runs a little too far and settles.
/// Distances are units of the interface, speeds such units per second.
/// </summary>
/// <param name="shown">How many symbols are in view at once.</param>
public sealed class Reel(int shown = 6) : Widget, ITickable
{
    /// <summary>The length of the sound of a turning reel, in seconds.</summary>
    public const float TurnSoundTime = .84f;

    public enum StateEnum { Idle, Starting, StartOver, Spin, Ending, EndOver, Ended }

    readonly record struct Place(string Id, Sprite Sprite, int Amount);

    [ZInject] readonly Clock clock = null!;

    /// <summary>Of a symbol on the line that counts; the others shrink and bend away from it.</summary>
    public float size = 150, arcOffset = 10, arcSizeDelta = 20, spacing = 35;
    /// <summary>The symbol on that line, from the top.</summary>
    public int centerIndex = 3;
    public float startMinSpeed = 10, startMaxSpeed = 150, startAcceleration = 10, startDeceleration = 10, startOffset = 150;
    public float speed = 600;
    /// <summary>How many seconds it may take to stop, and how many when it keeps the player in suspense.</summary>
    public Vector2 endTime = new(1, 2), endLongTime = new(3.4f);
    public float endTargetSpeed = 400, endMinSpeed = 10, endMaxSpeed = 150, endAcceleration = 10, endDeceleration = 10, endOffset = 150;

    readonly Symbol[] symbols = [.. Enumerable.Range(0, shown).Select(_ => new Symbol())];
    Place[] strip = [];
    StateEnum currentState;
    int lastTargetIndex;
    float passedDistance, distanceBegin, distanceForTarget, currentSpeed;
    /// <summary>Two places of the strip that are exchanged at a step where neither is in view.</summary>
    (int First, int Target, int AtStep)? endingReplace;
    (string Id, bool IsLongSpin)? delayedStop;

    /// <summary>It has come to rest.</summary>
    public event Action<Reel>? OnSpinReady;

    float Step => size + spacing;
    int PassedSteps => (int)(passedDistance / Step);

    public void SetSymbols(Dictionary<string, Sprite> symbols) =>
        SetSymbols(symbols.ToDictionary(symbol => symbol.Key, symbol => (symbol.Value, 0)));

    /// <summary>Each reel gets the symbols in another order. There must be at least as many as it shows.</summary>
    public void SetSymbols(IEnumerable<KeyValuePair<string, (Sprite Sprite, int Amount)>> symbols)
    {
        strip = [.. symbols.Select(symbol => new Place(symbol.Key, symbol.Value.Sprite, symbol.Value.Amount))];
        Loop.Current.Random.Shuffle(strip);
        Move(passedDistance);
    }

    public void StartSpin()
    {
        currentState = StateEnum.Starting;
        distanceBegin = passedDistance;
        currentSpeed = -startMinSpeed;
    }

    /// <summary>If the reel has not reached its full speed yet, it begins to stop when it has.</summary>
    public void StopSpin(string id, bool isLongSpin)
    {
        if (currentState < StateEnum.Spin) delayedStop = (id, isLongSpin);
        else if (currentState == StateEnum.Spin) BeginStoppingSpin(id, isLongSpin);
        else EngineConsole.LogError($"Failed to stop spin: Invalid state {currentState}");
    }

    public void TestSpin()
    {
        StartSpin();
        StopSpin(strip[Loop.Current.Random.Next(strip.Length)].Id, isLongSpin: false);
    }

    /// <summary>Puts it at rest on a symbol.</summary>
    public void JumpTo(string id)
    {
        lastTargetIndex = IndexOf(id);
        distanceBegin = Step * (lastTargetIndex + centerIndex);
        passedDistance = distanceBegin;
        Move(passedDistance);
    }

    public void Tick()
    {
        if (currentState == StateEnum.Idle) return;
        passedDistance += currentSpeed * clock.Delta;
        if (Advance()) Finish();
        Move(passedDistance);
    }

    protected override Component Build()
    {
        foreach (var symbol in symbols) symbol.Size(size, size).Pin(.5f, .5f);
        return Layers(symbols);
    }

    /// <summary>Sets the speed; true when the state has reached its end.</summary>
    bool Advance()
    {
        float delta = clock.Delta;
        switch (currentState)
        {
            case StateEnum.Starting:
                currentSpeed = Math.Max(-startMaxSpeed, currentSpeed - startAcceleration * delta);
                return distanceBegin - passedDistance >= startOffset;
            case StateEnum.StartOver:
                currentSpeed = Math.Max(speed, currentSpeed + startDeceleration * delta);
                return passedDistance >= distanceBegin;
            case StateEnum.Spin:
                currentSpeed = speed;
                if (delayedStop is var (id, isLongSpin)) BeginStoppingSpin(id, isLongSpin);
                return false;
            case StateEnum.Ending:
                float part = Math.Clamp((passedDistance - distanceBegin) / distanceForTarget, 0, 1);
                currentSpeed = float.Lerp(speed, endTargetSpeed, part);
                if (endingReplace is var (first, target, atStep) && (PassedSteps >= atStep || part == 1)) SwapSymbols(first, target);
                return part == 1;
            case StateEnum.EndOver:
                currentSpeed = Math.Max(endMinSpeed, currentSpeed - endDeceleration * delta);
                return passedDistance - distanceBegin >= endOffset;
            default:
                currentSpeed = Math.Max(-endMaxSpeed, currentSpeed - endAcceleration * delta);
                return distanceBegin - passedDistance >= endOffset;
        }
    }

    void Finish()
    {
        if (currentState == StateEnum.Ending) distanceBegin += distanceForTarget;
        if (currentState == StateEnum.EndOver)
        {
            currentSpeed = -endMinSpeed;
            distanceBegin = passedDistance;
        }
        if (currentState != StateEnum.Ended)
        {
            currentState++;
            return;
        }
        currentState = StateEnum.Idle;
        // The same picture, in the first turns of the strip.
        passedDistance = Step * (lastTargetIndex + centerIndex);
        OnSpinReady?.Invoke(this);
    }

    /// <summary>Finds the place where it will come to rest by slowing down evenly, and brings the symbol there.</summary>
    void BeginStoppingSpin(string id, bool isLongSpin)
    {
        delayedStop = null;
        var range = isLongSpin ? endLongTime : endTime;
        float time = float.Lerp(range.X, range.Y, Loop.Current.Random.NextSingle());
        float averageSpeed = (currentSpeed + endTargetSpeed) / 2;
        int steps = Math.Max(1, (int)MathF.Round(averageSpeed * time / Step));
        while (!TryPlanStop(IndexOf(id), PassedSteps + steps)) steps++;
        currentState = StateEnum.Ending;
        distanceBegin = passedDistance;
        distanceForTarget = Step * steps - passedDistance % Step;
    }

    /// <summary>Plans how the symbol gets to its last place unseen; false when it can't. One that the strip lacks is ignored.</summary>
    bool TryPlanStop(int symbolIndex, int lastStep)
    {
        lastTargetIndex = Wrap(lastStep - centerIndex);
        endingReplace = null;
        if (symbolIndex < 0 || symbolIndex == lastTargetIndex) return true;
        for (int step = PassedSteps + 1; step < lastStep; step++)
        {
            if (IsInView(symbolIndex, step) || IsInView(lastTargetIndex, step)) continue;
            endingReplace = (symbolIndex, lastTargetIndex, step);
            return true;
        }
        return false;
    }

    void SwapSymbols(int first, int second)
    {
        (strip[first], strip[second]) = (strip[second], strip[first]);
        endingReplace = null;
    }

    bool IsInView(int index, int step) => Wrap(step - index) < symbols.Length;
    int Wrap(int index) => (index % strip.Length + strip.Length) % strip.Length;
    int IndexOf(string id) => Array.FindIndex(strip, place => place.Id == id);

    void Move(float distance)
    {
        float way = 2 * Step * strip.Length + distance, rest = way % Step;
        int turned = (int)(way / Step);
        for (int i = 0; i < symbols.Length; i++)
        {
            float away = i >= centerIndex ? i - centerIndex + rest / Step : centerIndex - i - rest / Step;
            var rect = symbols[i].Rect;
            rect.AnchoredPosition = new(away * arcOffset, -rest - Step * (i - centerIndex));
            // A new size would be laid out and drawn anew in every frame.
            rect.Scale = new(1 - away * arcSizeDelta / size);
            var shown = strip[Wrap(turned - i)];
            symbols[i].SetSymbol(shown.Id, shown.Sprite, shown.Amount);
        }
    }
}
