/*
 * Shows the sample players as rows and narrows them by the text in the search field. Created ties
 * ShowRows to the field and runs it once for the first fill. Each change then destroys the old
 * rows and builds new ones, so nothing may be kept in a row.
 */
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Guilds;

/// <summary>Players of the guild in a list of its own, and a field that searches them.</summary>
public sealed class GuildsPage : Widget
{
    public readonly TextBox Search = new("Search", "search");
    public readonly PageList List = new(Column(12));

    protected override Component Build() =>
        Column(24, Titled(Heading("Dawn Watch")), Search.Height(84), List.Grow()).Pad(32, 172, 32, 196);

    protected override void Created()
    {
        Search.Field.Changed += ShowRows;
        ShowRows();
    }

    void ShowRows()
    {
        var rows = List.Content.Object;
        // Goes over a snapshot, as destroying a row may change the list of children.
        foreach (var row in rows.Children.ToArray()) row.Destroy();
        foreach (var player in Player.Samples.Where(player => player.Name.Contains(Search.Field.Value, StringComparison.OrdinalIgnoreCase)))
            rows.Add(new PlayerRow(player).Named($"player_{player.Place}").Object);
    }
}
