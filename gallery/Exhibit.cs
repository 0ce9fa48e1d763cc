/*
 * Collects by reflection the static methods of this assembly that carry ExhibitAttribute, and
 * shows one of them in a running game. Show resolves the method's parameters by type, calls it,
 * and then goes by what came back: a component is put on the main layer, a task runs on unawaited.
 */
using System.Reflection;
using Engine;
using Halden.Ui;

namespace Gallery;

/// <summary>One picture of the gallery.</summary>
public sealed record Exhibit(string Name, double After, Type[] Windows, MethodInfo Method)
{
    public static IReadOnlyList<Exhibit> All { get; } =
        [.. from type in typeof(Exhibit).Assembly.GetTypes()
            from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            let mark = method.GetCustomAttribute<ExhibitAttribute>()
            where mark != null
            orderby mark.Name
            select new Exhibit(mark.Name, mark.After, mark.Windows, method)];

    public void Show(App app)
    {
        object Find(Type type) => type == typeof(App) ? app : app.Scope.Get(type);
        object[] services = [.. Method.GetParameters().Select(parameter => Find(parameter.ParameterType))];
        // DoNotWrapExceptions lets an exhibit's own exception through, without a
        // TargetInvocationException around it.
        switch (Method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, services, null))
        {
            case Component view: app.Scope.Get<GuiController>().GetRoot(UILayerEnum.Main)!.Object.Add(view.Fill().Object); break;
            case Task task: task.Forget(); break;
        }
    }

    public override string ToString() => Name;
}
