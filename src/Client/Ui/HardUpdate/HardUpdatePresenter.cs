/*
 * Compares the program's version with two limits and shows the update window that fits.
 * IsShowWindow only computes the result; a caller passes it to LoadAndShowWindow, which loads,
 * shows and then binds the view. While the window is shown, its buttons lead to the store page or
 * close it.
 */
using Engine;
using Quillfen.Stratum.Logging;

namespace Halden.Ui.HardUpdate;

/// <summary>Keeps out a program that is too old for the servers, and tells of a new one.</summary>
public sealed class HardUpdatePresenter : BasePresenter<HardUpdateView>, IDefaultBindGlobal
{
    [ZInject] readonly SystemEvents system = null!;

    public enum HardUpdateResult
    {
        Unknown,
        DontShow,
        ShowSoft,
        ShowHard,
    }

    public override UILayerEnum Layer => UILayerEnum.HardUpdate;
    public override UIFlags Flags => UIFlags.Animation;
    protected override string Key => settings.hardUpdate;

    /// <summary>Versions are dotted numbers; an empty one asks for nothing.</summary>
    public static HardUpdateResult IsShowWindow(string currentVersion, string? minVersion, string? lastVersion)
    {
        // Parsed first, so a malformed current version throws even when both limits are empty.
        var current = Version.Parse(currentVersion);
        // The minimum goes first, so it wins when both limits are missed: 1.4 with minimum 1.5 and
        // last 2.0 gives ShowHard, with minimum 1.2 ShowSoft.
        if (IsBelow(minVersion)) return HardUpdateResult.ShowHard;
        return IsBelow(lastVersion) ? HardUpdateResult.ShowSoft : HardUpdateResult.DontShow;

        // Compares by number, so 1.9 is below 1.10. A missing part counts as lower: 1.2 is below
        // 1.2.0.
        bool IsBelow(string? version) => !string.IsNullOrEmpty(version) && current < Version.Parse(version);
    }

    /// <summary>
    /// Does not filter the result: DontShow would open the window too, so the caller decides
    /// beforehand.
    /// </summary>
    public async Task LoadAndShowWindow(HardUpdateResult isShowWindow, CancellationToken token)
    {
        if (!await LoadWindow(token)) return;
        ShowWindow();
        view!.Bind(isShowWindow);
    }

    protected override void OnShow()
    {
        view!.onHardUpdate += OpenStore;
        view.onLater += CloseWindow;
    }

    /// <summary>
    /// Mirrors OnShow, so that showing the window again does not leave a handler attached twice.
    /// </summary>
    protected override void OnHide()
    {
        view!.onHardUpdate -= OpenStore;
        view.onLater -= CloseWindow;
    }

    void OpenStore()
    {
        EngineConsole.Log($"opening store url:: {settings.storePage}");
        system.Open(settings.storePage);
    }
}
