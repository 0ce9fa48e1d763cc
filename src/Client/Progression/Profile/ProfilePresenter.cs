using Engine;
using Halden.Data.Profile;
using Halden.Ui;

namespace Halden.Progression.Profile;

/// <summary>A player's profile, the own one or another's.</summary>
public sealed class ProfilePresenter : BasePresenter<BaseView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.Animation;
    protected override string Key => settings.profile;

    public Task LoadAndShowWindow(UserProfileModel profile, CancellationToken token) => LoadAndShowWindow(token);
}
