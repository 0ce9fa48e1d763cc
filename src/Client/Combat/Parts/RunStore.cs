namespace Halden.Combat.Parts;

/// <summary>What one run of parts needs. The next run uses the same objects again, so that attacks leave no garbage.</summary>
sealed class RunStore
{
    readonly List<AttackPartResult> results = [];
    readonly List<AttackPartResult.Target> targets = [];
    int usedResults, usedTargets;

    public List<IAttackPart> Parts { get; } = [];

    public AttackPartResult NextResult()
    {
        if (usedResults == results.Count) results.Add(new(this));
        return results[usedResults++];
    }

    public AttackPartResult.Target NextTarget()
    {
        if (usedTargets == targets.Count) targets.Add(new());
        return targets[usedTargets++];
    }

    public void Rewind()
    {
        usedResults = 0;
        usedTargets = 0;
        Parts.Clear();
    }
}
