/*
 * Works out once, by reflection, which view types the presenters are declared for, and filters the
 * views in the scene by that set, so that a run can tell which windows it has reached.
 */
using Halden.Ui;

namespace Tests;

/// <summary>The windows of the game: the types of the views that a presenter can show.</summary>
static class Windows
{
    public static IReadOnlySet<Type> All { get; } = Find();

    public static IEnumerable<Type> OpenWindows(this HeadlessGame game) =>
        game.Root.GetBelow<BaseView>().Select(view => view.GetType()).Where(All.Contains);

    public static string Names(this IEnumerable<Type> windows) => string.Join(", ", windows.Select(window => window.Name).Order());

    static HashSet<Type> Find()
    {
        Type[] types = [.. typeof(IPresenter).Assembly.GetTypes().Where(type => !type.IsAbstract)];
        Type[] views = [.. types.Where(type => type.IsAssignableTo(typeof(IPresenter))).Select(ViewOf)];
        // Takes in subclasses too, as the scene holds views by their concrete type.
        return [.. types.Where(type => views.Any(type.IsAssignableTo))];
    }

    /// <summary>
    /// Climbs the base types to the nearest generic one, whose first argument is taken as the view;
    /// a presenter without such an ancestor would fail here.
    /// </summary>
    static Type ViewOf(Type presenter) => presenter.IsGenericType ? presenter.GenericTypeArguments[0] : ViewOf(presenter.BaseType!);
}
