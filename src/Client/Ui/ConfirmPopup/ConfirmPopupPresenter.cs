/*
 * Keeps one question's texts, style and callbacks in fields and shows them through a view.
 * LoadAndShowWindow fills the fields before it calls the base, because OnShow reads them from
 * there. While the window is shown, the view's events lead to Answer.
 */
using Engine;
using static Halden.Ui.ConfirmPopup.ConfirmPopupView;

namespace Halden.Ui.ConfirmPopup;

/// <summary>Asks the player a question with two answers. It has closed itself when the answer's callback runs.</summary>
public sealed class ConfirmPopupPresenter : BasePresenter<ConfirmPopupView>, IDefaultBindGlobal
{
    string currentTitle = "", currentDesc = "", currentAction = "";
    StyleEnum currentStyle;
    Action? onConfirm, onBack;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => settings.confirmPopup;

    /// <summary>The texts are shown as they are; they may hold colours.</summary>
    public Task LoadAndShowWindow(string title, string desc, string action, StyleEnum style, Action? onConfirm, Action? onBack, CancellationToken token)
    {
        currentTitle = title;
        currentDesc = desc;
        currentAction = action;
        currentStyle = style;
        this.onConfirm = onConfirm;
        this.onBack = onBack;
        return LoadAndShowWindow(token);
    }

    protected override void OnShow()
    {
        view!.Apply(currentTitle, currentDesc, currentAction, currentStyle);
        view.onConfirm += Confirm;
        view.onBack += Back;
    }

    /// <summary>
    /// Takes off what OnShow added; otherwise a view shown twice would answer one click twice.
    /// </summary>
    protected override void OnHide()
    {
        view!.onConfirm -= Confirm;
        view.onBack -= Back;
    }

    void Confirm() => Answer(onConfirm);
    void Back() => Answer(onBack);

    /// <summary>
    /// The callback comes in as an argument, so it may ask a new question and overwrite the fields.
    /// A null one only closes the window.
    /// </summary>
    void Answer(Action? answer)
    {
        CloseWindow();
        answer?.Invoke();
    }
}
