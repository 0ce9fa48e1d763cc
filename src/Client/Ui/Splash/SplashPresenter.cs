/*
 * Drives the splash window through loading progress and the choice of an account, keeping one view
 * across restarts.
 */
using Engine;
using Quillfen.Kinlay.Common;

namespace Halden.Ui.Splash;

/// <summary>Covers every start and restart. Its view is made once and stays.</summary>
public sealed class SplashPresenter : BasePresenter<SplashView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Load;
    protected override string Key => settings.splash;

    /// <summary>
    /// The inherited load closes an existing view and builds another, so it is passed by once there
    /// is one.
    /// </summary>
    public override Task<bool> LoadWindow(CancellationToken token) => view != null ? Task.FromResult(true) : base.LoadWindow(token);

    /// <param name="progress">From 0 to 1; the bar moves there.</param>
    public void ShowProgress(bool isActive, float progress)
    {
        if (view == null) return;
        // Showing and hiding run hooks, so they happen only on a change; repeated progress reports
        // just move the bar.
        if (isActive != IsShown)
        {
            if (isActive) ShowWindow();
            else HideWindow();
        }
        if (isActive) view.SetProgress(progress);
    }

    public async Task<ProviderType> ShowLoginOptions(ProviderType provider, CancellationToken token)
    {
        if (view == null) return ProviderType.Guest;
        try
        {
            return await view.ShowLoginOptions(provider, token);
        }
        finally
        {
            // Runs on cancellation too. It also clears the choice, without which the next wait
            // would end at once with the old one.
            view?.HideLoginOptions();
        }
    }

    /// <summary>
    /// Left empty because the inherited handler would close the window.
    /// </summary>
    protected override void OnRestart() { }
}
