using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data;
using Halden.Services.Audio;
using Halden.Services.Localization;

namespace Halden.Ui.Hint;

/// <summary>Tells the player something in passing, over whatever is on top. A new hint takes the place of the old one.</summary>
public sealed class HintPresenter : SimplePresenter<HintView>, IDefaultBindGlobal
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    UILayerEnum lastLayer;
    CancellationTokenSource cts = new();

    public override UILayerEnum Layer => lastLayer;
    protected override string Key => settings.hint;

    /// <summary>Shows the text of that key, and does not wait for its end.</summary>
    public void Say(string key, HintTypeEnum type) => SafeLoadAndShowWindow(localizationService.LocalizedOrKey(key), type).Forget();

    /// <param name="text">As it is to be shown.</param>
    public async Task SafeLoadAndShowWindow(string text, HintTypeEnum type)
    {
        // Whoever waits for the old hint goes on at once and closes it.
        cts.Cancel();
        cts = new();
        var token = cts.Token;
        if (type != HintTypeEnum.Neutral) audioController.PlaySound(type == HintTypeEnum.Good ? AudioConstant.hintGood : AudioConstant.hintBad);
        lastLayer = guiController.GetLastLayer(this);
        await Wait.Until(() => !IsLoading, token);
        if (view == null) await LoadWindow(token);
        if (IsShown) HideWindow();
        ShowWindow();
        await view!.ApplyText(text, type, token);
        CloseWindow();
    }

    protected override void OnShow() => eventDispatcher.Subscribe<OnSceneChanged>(Stop);
    protected override void OnHide() => eventDispatcher.Unsubscribe<OnSceneChanged>(Stop);

    void Stop() => cts.Cancel();
}
