namespace Halden.Cards.CardPopup;

/// <summary>Cuts the rows of a card's properties into columns.</summary>
public static class PropertyColumns
{
    /// <param name="IsTitle">It heads the sub-properties that follow it.</param>
    public readonly record struct Row(float Height, bool IsTitle = false, bool IsSubProperty = false);

    /// <summary>
    /// The number of rows in each column. A column takes rows while they fit, and at least one.
    /// A title stays with its sub-properties where one column can hold them all.
    /// </summary>
    public static List<int> Split(IReadOnlyList<Row> rows, float height, float spacing)
    {
        List<int> columns = [];
        float room = 0;
        foreach (var (index, row) in rows.Index())
        {
            var kept = rows.Skip(index + 1).TakeWhile(next => row.IsTitle && next.IsSubProperty);
            float together = row.Height + kept.Sum(next => spacing + next.Height);
            if (columns.Count == 0 || (together <= height ? together : row.Height) > room)
            {
                columns.Add(0);
                room = height;
            }
            columns[^1]++;
            room -= row.Height + spacing;
        }
        return columns;
    }
}
