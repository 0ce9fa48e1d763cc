/*
 * Spawns package views from one blueprint under the scene root "energy". The colour comes from the
 * faction that owns the path's first node, so the path must have at least one point.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Match;
using Halden.Ui.Pools;

namespace Halden.Combat.Energy;

public sealed class EnergyPackagePool(Scope container) : BaseBlueprintPool<EnergyPackageBehaviour>(container)
{
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;

    protected override SceneObject? Parent => Helper.FindSceneObject("energy", create: true);

    public void Spawn(EnergyPackage package) =>
        Spawn("energy_package").Begin(package, Helper.GetColor(Helper.GetPlayerFaction(gameService, package.Path.Points[0].PlayerId), settings));
}
