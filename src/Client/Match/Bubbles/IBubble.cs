namespace Halden.Match.Bubbles;

/// <summary>A small piece of the interface that belongs to a point of the battlefield.</summary>
public interface IBubble
{
    /// <summary>Once it is false, the bubble is removed.</summary>
    bool IsValid { get; }
    /// <summary>It follows its point in every frame.</summary>
    bool NeedRecalculatePosition { get; }
    /// <summary>Seconds; -1 when it has no fixed life.</summary>
    float LifeTime { get; }

    void UpdateView();
    void RecalculatePosition();
    void Destroy();
}
