using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.TrophyRoad;

/// <summary>One kind of what a league brings, under its title.</summary>
sealed class UnlockSection(string title) : Widget
{
    public const float ItemWidth = 176, ItemHeight = 204;

    readonly Stack items = Row(0);

    /// <summary>Shows the section, and gives the parent for its items.</summary>
    public SceneObject Open()
    {
        Object.Active = true;
        return items.Object;
    }

    /// <summary>Destroys the items and hides the section.</summary>
    public void Clear()
    {
        foreach (var item in items.Object.Children.ToArray()) item.Destroy();
        Object.Active = false;
    }

    /// <summary>An item: a picture with its name below.</summary>
    public static Stack Captioned(Component picture, Text name)
    {
        name.Wraps = true;
        return Layers(picture.Size(156, 156).Pin(.5f, 1, 0, -76), name.Width(ItemWidth).Pin(.5f, 0, 0, 22)).Size(ItemWidth, ItemHeight);
    }

    protected override Component Build() => Column(12, Small(title), items);
}
