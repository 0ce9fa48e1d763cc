using System.Collections.Concurrent;
using System.Reflection;
using Engine;

namespace Halden.Art;

/// <summary>Every figure by its id, each made when it is first asked for.</summary>
public static class Figures
{
    static readonly Lazy<Dictionary<string, Type>> types = new(() =>
        (from type in typeof(Figures).Assembly.GetTypes()
         from attribute in type.GetCustomAttributes<FigureAttribute>()
         select (attribute.Id, type)).ToDictionary());
    static readonly ConcurrentDictionary<string, Figure> made = [];

    public static IEnumerable<string> Ids => types.Value.Keys;

    /// <summary>An id without a figure gets a plain one, after a line in the log.</summary>
    public static Figure Get(string id)
    {
        if (!made.ContainsKey(id)) made[id] = Make(id);
        return made[id];
    }

    static Figure Make(string id)
    {
        if (types.Value.TryGetValue(id, out var type)) return (Figure)Activator.CreateInstance(type)!;
        Loop.Current.Report(new KeyNotFoundException($"There is no figure \"{id}\"."));
        return new StandIn();
    }
}
