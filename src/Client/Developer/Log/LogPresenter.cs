/*
 * Collects console messages from Initialize to Dispose, whether or not the window is open, and
 * hands the same queue to the view when it is shown, when a line arrives and when the log is
 * cleared.
 */
using Engine;
using Halden.Ui;
using Quillfen.Stratum.Logging;

namespace Halden.Developer.Log;

/// <summary>Keeps the newest lines of the log while the game is in developer mode, and shows them on demand.</summary>
public sealed class LogPresenter : BasePresenter<LogView>, IDefaultBindGlobal
{
    public const int Capacity = 10_000;

    [ZInject] readonly Loop loop = null!;
    readonly Queue<LogLine> lines = [];

    public override UILayerEnum Layer => UILayerEnum.Debug;
    protected override string Key => "debug_log";

    public override void Initialize()
    {
        base.Initialize();
        EngineConsole.Received += Keep;
    }

    public override void Dispose()
    {
        EngineConsole.Received -= Keep;
        base.Dispose();
    }

    protected override void OnShow()
    {
        view!.closeButton.Clicked += CloseWindow;
        view.clearButton.Clicked += Clear;
        view.Show(lines);
    }

    protected override void OnHide()
    {
        view!.closeButton.Clicked -= CloseWindow;
        view.clearButton.Clicked -= Clear;
    }

    void Keep(string text, string stackTrace, ConsoleLineKind kind)
    {
        // Asked for each message, so a change of the mode affects only later lines and leaves the
        // kept ones alone.
        if (!settings.connectionSettings.IsDeveloperMode) return;
        if (lines.Count == Capacity) lines.Dequeue();
        lines.Enqueue(new(loop.Time.GetLocalNow().DateTime, kind, text, stackTrace));
        view?.Show(lines);
    }

    void Clear()
    {
        lines.Clear();
        view!.Show(lines);
    }
}
