/*
 * Creates the views of the trophy road under a given parent, each from the template key that the
 * settings hold for it. The public methods differ only in type and key, and all end in Create.
 * This instantiates at once and wraps the view in a finished task, so a caller that awaits it goes
 * on without a pause.
 */
using Engine;
using Halden.App;
using Halden.Ui.Views;

namespace Halden.Progression.TrophyRoad;

/// <summary>Makes the pieces of the road. Each lives as long as its parent.</summary>
public sealed class PvpRoadFactory(Scope container, GameSettings settings) : IDefaultBindGlobal
{
    public Task<PvpRoadLeagueView> CreateLeagueView(SceneObject parent, CancellationToken token) =>
        Create<PvpRoadLeagueView>(settings.leagueViewRef, parent, token);

    public Task<PvpRoadLeagueRewardView> CreateRewardView(SceneObject parent, CancellationToken token) =>
        Create<PvpRoadLeagueRewardView>(settings.leagueRewardViewRef, parent, token);

    public Task<PvpRoadLeagueCardView> CreateCardView(SceneObject parent, CancellationToken token) =>
        Create<PvpRoadLeagueCardView>(settings.leagueCardViewRef, parent, token);

    public Task<PvpRoadLeagueModeView> CreateModeView(SceneObject parent, CancellationToken token) =>
        Create<PvpRoadLeagueModeView>(settings.leagueModeViewRef, parent, token);

    public Task<BaseBiomeView> CreateBiomeView(SceneObject parent, CancellationToken token) =>
        Create<BaseBiomeView>(settings.baseBiomeViewRef, parent, token);

    public Task<BaseArenaView> CreateArenaView(SceneObject parent, CancellationToken token) =>
        Create<BaseArenaView>(settings.baseArenaViewRef, parent, token);

    /// <summary>
    /// The token is looked at once, before anything is put under the parent, so a cancelled call
    /// leaves no view behind. An error in the instantiation is thrown by the call itself, not kept
    /// in the task.
    /// </summary>
    Task<T> Create<T>(string key, SceneObject parent, CancellationToken token) where T : Component =>
        token.IsCancellationRequested ? Task.FromCanceled<T>(token) : Task.FromResult(Assetry.InstantiateSync<T>(key, parent, container));
}
