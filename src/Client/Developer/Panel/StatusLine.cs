/*
 * Shows one line with an icon for the latest result or problem. Callers report through Show and
 * ShowProblem; while enabled, the line also listens to the engine's console and to the server's
 * refusals. Everything ends in the private Show, where the newest text replaces the one before it.
 */
using Engine;
using Halden.Developer.Log;
using Halden.Net;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Panel;

/// <summary>Says what came of the last function. Errors of the log and refusals of the server show here by themselves.</summary>
public sealed class StatusLine : Widget
{
    const int longestText = 130;

    [ZInject] readonly CommandErrorHandler serverErrors = null!;
    readonly Image sign = Icon("info", 36);
    readonly Text status = Sentence("console_hint", 26);

    public void Show(string text) => Show(text, new VectorIcon("check", Colors.Growth), Colors.Cream);
    public void ShowProblem(string text) => Show(text, new VectorIcon("warning"), Colors.Short);

    protected override Component Build()
    {
        status.Align = 0;
        return Row(16, sign, status.Grow()).Pad(22, 0, 16, 0).On(Well(17, .6f)).Height(92);
    }

    protected override void Enabled()
    {
        EngineConsole.Received += OnLine;
        serverErrors.Received += OnRefusal;
    }

    protected override void Disabled()
    {
        // Pairs with Enabled: a disabled line would otherwise still be called, and one enabled
        // again would be called twice.
        EngineConsole.Received -= OnLine;
        serverErrors.Received -= OnRefusal;
    }

    void OnRefusal(OnErrorMessageCommand error) => ShowProblem($"Refused: {error.message}");

    void OnLine(string text, string stackTrace, ConsoleLineKind kind)
    {
        // Other kinds are passed over, so ordinary log lines do not replace the result of the last
        // function.
        if (kind is ConsoleLineKind.Error or ConsoleLineKind.Exception) ShowProblem(text);
    }

    void Show(string text, Sprite icon, SKColor color)
    {
        sign.Sprite = icon;
        status.Color = color;
        // Shortened before the markup is dealt with, so the limit counts the characters of the
        // message itself.
        status.Value = Markup.Plain(LogLine.Shorten(text, longestText));
    }
}
