using Engine;
using Halden.Ui;

namespace Halden.Scenarios.Transition;

/// <summary>The iris with which a mission's script can hide a change of scene.</summary>
public sealed class TutorialTransitionPresenter : BasePresenter<TutorialTransitionView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Tutorial;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => settings.tutorialTransition;

    public async Task SafeLoadAndShowWindow(CancellationToken token)
    {
        await Wait.Until(() => !IsLoading, token);
        if (view == null) await LoadWindow(token);
        if (!IsShown) ShowWindow();
    }

    /// <inheritdoc cref="TutorialTransitionView.EnableTransition"/>
    public void ToggleTransition(bool enable) => view?.EnableTransition(enable);
}
