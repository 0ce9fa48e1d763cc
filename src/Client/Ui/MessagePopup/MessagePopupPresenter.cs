using Engine;
using Halden.Services.Localization;

namespace Halden.Ui.MessagePopup;

/// <summary>Tells the player something that a flow waits for him to read. Whoever waits loads the window before and closes it after.</summary>
public sealed class MessagePopupPresenter : BasePresenter<MessagePopupView>, IDefaultBindGlobal
{
    [ZInject] readonly LocalizationService localizationService = null!;
    TaskCompletionSource? utcs;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.Animation;
    protected override string Key => settings.message;

    /// <summary>Ends with the button, cancelled with the token or by a newer message.</summary>
    public async Task ShowAndWait(string titleKey, string messageKey, string buttonTextKey, CancellationToken token)
    {
        utcs?.TrySetCanceled(default);
        utcs = new();
        var wait = utcs;
        if (!IsShown) ShowWindow();
        view!.Apply(
            localizationService.LocalizedOrKey(titleKey),
            localizationService.LocalizedOrKey(messageKey),
            localizationService.LocalizedOrKey(buttonTextKey));
        using (token.Register(() => wait.TrySetCanceled(token))) await wait.Task;
    }

    protected override void OnShow() => view!.onConfirmClick += Confirm;
    protected override void OnHide() => view!.onConfirmClick -= Confirm;

    void Confirm() => utcs?.TrySetResult();
}
