using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Panel;

/// <summary>The name of a group of functions, and the place of its items below.</summary>
public sealed class DebugGroupView(LayoutGroup items) : Widget
{
    readonly Text nameLabel = Heading("", 34);

    public SceneObject Items => items.Object;

    public void ApplyGroup(string name) => nameLabel.Value = name;

    protected override Component Build() => Column(10, Header(nameLabel), items);
}
