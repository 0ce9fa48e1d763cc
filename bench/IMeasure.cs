namespace Bench;

/// <summary>One figure of the game, beside that of a peer or the limit that we set ourselves. Every class with this contract is found and run.</summary>
interface IMeasure
{
    string Name { get; }
    string Unit { get; }
    /// <summary>Then it runs only when it is named.</summary>
    bool TakesMinutes => false;

    /// <summary>The two figures, small is good; none where there is no peer.</summary>
    (double Ours, double? Theirs) Take(Watch watch);
}
