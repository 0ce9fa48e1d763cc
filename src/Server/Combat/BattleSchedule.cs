namespace Server.Combat;

/// <summary>
/// Actions that run later in a battle: by time, then in the order of adding. One that is added during a run waits
/// for the next run.
/// </summary>
sealed class BattleSchedule
{
    readonly PriorityQueue<Action, (double Time, long Age)> entries = new();
    long age;

    public void Add(double time, Action happen) => entries.Enqueue(happen, (time, age++));

    public void Run(Func<double, bool> isDue)
    {
        long known = age;
        var late = new List<(Action, (double, long))>();
        while (entries.TryPeek(out var happen, out var order) && isDue(order.Time))
        {
            entries.Dequeue();
            if (order.Age < known) happen();
            else late.Add((happen, order));
        }
        entries.EnqueueRange(late);
    }
}
