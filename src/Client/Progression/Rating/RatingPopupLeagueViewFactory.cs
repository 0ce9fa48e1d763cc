/*
 * Makes a dropdown entry under the given parent and returns it only once its icon has loaded, so
 * the popup's wait for several entries ends with the slowest.
 */
using Engine;
using Halden.App;
using Halden.Progression.Leagues;
using Halden.Ui.Pools;

namespace Halden.Progression.Rating;

public sealed class RatingPopupLeagueViewFactory(Scope container, GameSettings settings)
    : BaseFactory<RatingPopupLeagueView>(container), IDefaultBindGlobal
{
    protected override string BlueprintRef => settings.ratingPopupLeagueViewRef;

    public async Task<RatingPopupLeagueView> Create(LeagueModel league, SceneObject parent, CancellationToken token)
    {
        var entry = Create(parent);
        await entry.ApplyLeague(league, token);
        return entry;
    }
}
