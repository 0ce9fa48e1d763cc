/*
 * Maps ids to types by reflection on first use, then keeps one instance per id, which later calls
 * of Find share.
 */
using System.Reflection;
using Engine;

namespace Halden.Combat.Models;

/// <summary>Every figure by its id, each made when it is first asked for.</summary>
public static class Figures
{
    /// <summary>
    /// A type may carry several ids, but an id found twice makes ToDictionary throw, and Lazy
    /// throws the same again at later uses.
    /// </summary>
    static readonly Lazy<Dictionary<string, Type>> types = new(() =>
        (from type in typeof(Figures).Assembly.GetTypes()
         from model in type.GetCustomAttributes<ModelAttribute>()
         select (model.Id, type)).ToDictionary());
    static readonly Dictionary<string, Figure> made = [];

    public static IEnumerable<string> Ids => types.Value.Keys;

    public static Figure? Find(string id)
    {
        if (made.TryGetValue(id, out var figure)) return figure;
        return types.Value.TryGetValue(id, out var type) ? made[id] = (Figure)Activator.CreateInstance(type)! : null;
    }
}
