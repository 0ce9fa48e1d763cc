using Engine;

namespace Halden.Ui.Components;

/// <summary>Shows pictures and labels in grey, for what cannot be used now. One that has a filter of its own is left alone.</summary>
public sealed class Grayscaler : Component
{
    readonly List<Settings> settings = [];
    bool? isActive;

    /// <summary>Without any parts named it is the whole object that it stands on.</summary>
    public Grayscaler(params Component[] objects) : this(objects, []) { }

    public Grayscaler(Component[] objects, Component[] except) =>
        settings.Add(new(objects.Length > 0 ? objects : [this], except));

    /// <param name="Objects">Turn grey with all below them.</param>
    /// <param name="Except">Keep their colours, with all below them.</param>
    public sealed record Settings(Component[] Objects, Component[] Except);

    public static bool ChildOf(SceneObject? go, Component[]? except) =>
        go != null && except != null && (except.Any(part => part.Exists() && part.Object == go) || ChildOf(go.Parent, except));

    public void GrabOwner() => settings.Add(new([this], []));

    public void EnableGrayScale() => SetGrayscaleMode(true);
    public void DisableGrayScale() => SetGrayscaleMode(false);

    /// <param name="forceUpdate">Also when the state is the same, for parts that have been added since.</param>
    public void SetGrayscaleMode(bool active, bool forceUpdate = true)
    {
        if (isActive == active && !forceUpdate) return;
        isActive = active;
        var graphics =
            from entry in settings
            from part in entry.Objects.Where(part => part.Exists())
            from graphic in part.Object.GetBelow<Graphic>(inactive: true)
            where !ChildOf(graphic.Object, entry.Except) && (graphic.Filter == null || graphic.Filter == Group.Grey)
            select graphic;
        foreach (var graphic in graphics) graphic.Filter = active ? Group.Grey : null;
    }
}
