using Quillfen.Stratum.Logging;

namespace Halden.Ui.Dialogs;

/// <summary>A view that stays open for at least a moment, so that the tap that opened it does not close it.</summary>
public class GUIDialog : GUIView, IGUIDialog
{
    /// <summary>In milliseconds.</summary>
    public const int SAFE_TIME = 500;

    readonly SafeTimeCounter safeTimer = new(SAFE_TIME);

    public Action<GUIDialog>? onShow { get; set; }
    public Action<GUIDialog>? onShown { get; set; }
    public Action<GUIDialog>? onHide { get; set; }
    public event Action<GUIDialog>? onClosing;

    /// <summary>Cannot be hidden, only closed.</summary>
    public bool IsModal { get; set; }

    public override void Show() => Show(IsModal);

    public virtual void Show(bool isModal)
    {
        IsModal = isModal;
        if (isShowed) EngineConsole.LogWarning("Already showed");
        onShow?.Invoke(this);
        safeTimer.Start();
        base.Show();
        onShown?.Invoke(this);
        TryReady();
    }

    public override void Hide()
    {
        if (IsModal) return;
        onHide?.Invoke(this);
        base.Hide();
    }

    public override void Close() => Close(force: false);

    public virtual void Close(bool force)
    {
        if (!force && !safeTimer.IsSafe) return;
        onClosing?.Invoke(this);
        onClosing = null;
        base.Close();
    }
}
