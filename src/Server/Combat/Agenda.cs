namespace Server.Combat;

/// <summary>What happens later in a battle: by time, then by age. What is entered during a step waits for the next one.</summary>
sealed class Agenda
{
    readonly PriorityQueue<Action, (double Time, long Age)> entries = new();
    long age;

    public void Add(double time, Action happen) => entries.Enqueue(happen, (time, age++));

    public void Run(Func<double, bool> isDue)
    {
        var known = age;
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
