/*
 * Draws one log line as a row that can be tapped and is reused for other lines: Show fills it, and
 * a tap passes on the line it holds at that moment.
 */
using Engine;
using Halden.Ui.Carousel;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Log;

/// <summary>The time and the beginning of a line of the log, in the colour of its kind.</summary>
sealed class LogRow : BaseScrollElement
{
    const int longestText = 62;

    readonly Image plate = new();
    readonly Text time = Small("", size: 22), text = Caption("", 24);
    LogLine line = null!;

    public LogRow(float height, Action<LogLine> choose)
    {
        text.Align = 0;
        var button = new Button().Fill().With(plate.Fill(), Row(14, time.Width(96), text.Grow()).Pad(16, 0, 12, 0).Fill());
        // The lambda reads the field when the click comes, not when the row is built, so a reused
        // row reports its current line.
        button.Clicked += () => choose(line);
        this.Named("logRow").With(button);
        Rect.SizeDelta = new(0, height);
    }

    public void Show(LogLine shown, bool isChosen)
    {
        line = shown;
        plate.Sprite = isChosen ? RowPlate(isOwn: true) : PropertyPlate(isSub: false);
        time.Value = $"{line.Time:HH:mm:ss}";
        // Cut before Markup.Plain, so that the 62 characters are counted on the raw text.
        text.Value = Markup.Plain(LogLine.Shorten(line.Text, longestText));
        text.Color = line.IsError ? Colors.Short : line.Kind == ConsoleLineKind.Warning ? Colors.Neutral : Colors.Cream;
        Show();
    }
}
