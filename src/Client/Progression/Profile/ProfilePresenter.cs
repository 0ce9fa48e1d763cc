/*
 * Runs the profile window: it loads the view, fills it behind a throbber and shows it once the
 * data is there. LoadAndShowWindow remembers whose profile it is, and IsSelf then decides whether
 * landscapes can be changed. A chosen landscape goes to BiomeController, and the
 * OnActiveBiomeChanged event brings the list up to date.
 */
using Engine;
using Halden.Combat.Biomes;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Ui;
using Halden.Ui.Hint;

namespace Halden.Progression.Profile;

/// <summary>A player's profile, the own one or another's. It is shown only when it is filled.</summary>
public sealed class ProfilePresenter : BasePresenter<ProfileView>, IDefaultBindGlobal
{
    [ZInject] readonly BiomeController biomeController = null!;
    [ZInject] readonly BiomeService biomeService = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly UserController userController = null!;
    PlayerId currentUserId;
    /// <summary>
    /// Makes IsLoading stay true while the view waits for its data, after the window itself has
    /// loaded.
    /// </summary>
    bool isFilling;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.Animation;
    public override bool IsLoading => base.IsLoading || isFilling;
    protected override string Key => settings.profile;

    bool IsSelf => currentUserId == userController.UserId;

    /// <summary>Does nothing while another profile is on its way.</summary>
    public async Task LoadAndShowWindow(UserProfileModel model, CancellationToken token)
    {
        if (!await LoadWindow(token)) return;
        // Set after LoadWindow has agreed, so a refused call does not change whose profile this
        // is.
        currentUserId = model.UserId;
        try
        {
            await Fill(model, token);
        }
        catch (Exception error)
        {
            // A half-filled window must not stay. A cancelled load closes silently, another
            // failure also shows a hint, and both reach the caller as exceptions.
            CloseWindow();
            if (error is not OperationCanceledException)
                hintPresenter.Say("profile_failed", HintTypeEnum.Bad);
            throw;
        }
        ShowWindow();
    }

    public void OnBiomeSelected(BiomeModel biome)
    {
        // Another player's profile, the landscape already chosen and a locked one are passed over.
        if (IsSelf && biome is { IsActive: false, IsAllowed: true }) biomeController.ChangeBiome(biome.BiomeId, GetDisposeToken()).Forget();
    }

    public void OnActiveBiomeChanged()
    {
        // The own model is fetched again, so that the new list reflects the change.
        if (IsSelf) view!.ApplyBiomes(biomeService.GetBiomes(userController.GetSelfProfileModel()), GetDisposeToken()).Forget();
    }

    /// <summary>
    /// Both subscriptions are undone in OnHide; otherwise a window shown twice would handle one
    /// choice twice.
    /// </summary>
    protected override void OnShow()
    {
        eventDispatcher.Subscribe<OnActiveBiomeChanged>(OnActiveBiomeChanged);
        view!.onBiomeSelected += OnBiomeSelected;
    }

    protected override void OnHide()
    {
        eventDispatcher.Unsubscribe<OnActiveBiomeChanged>(OnActiveBiomeChanged);
        view!.onBiomeSelected -= OnBiomeSelected;
    }

    async Task Fill(UserProfileModel model, CancellationToken token)
    {
        isFilling = true;
        guiController.SetThrobber(this);
        try
        {
            await view!.ApplyProfile(model, token);
        }
        finally
        {
            // In a finally block, so that a failed or cancelled fill leaves neither the throbber
            // nor the loading state behind.
            guiController.RemoveThrobber(this);
            isFilling = false;
        }
    }
}
