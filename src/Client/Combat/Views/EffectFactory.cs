using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Match;

namespace Halden.Combat.Views;

/// <summary>Places what is seen for a while: explosions, signs, flames.</summary>
public sealed class EffectFactory(Scope container)
{
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;

    /// <param name="source">Its owner's colours are shown.</param>
    /// <param name="parent">With it the effect moves and goes; none for one that stays where it is.</param>
    public SceneObject Show(string blueprint, Vector3 position, float lifetime, IEntity? source, SceneObject? parent = null)
    {
        var shown = container.Instantiate<Component>(blueprint, parent ?? Helper.FindSceneObject("effects", create: true)).Object;
        shown.Pose.Position = position;
        if (source != null) Paint(shown, Helper.GetPlayerFaction(gameService, source.PlayerId));
        Remove(shown, lifetime).Forget();
        return shown;
    }

    void Paint(SceneObject shown, FactionEnum faction)
    {
        if (shown.Get<EntityBehaviour>() is { } view) Helper.SetSkin(view.Skin, faction, settings);
        else if (shown.Get<Visual>() is { } visual) visual.Look.Side = Helper.GetColor(faction, settings);
    }

    static async Task Remove(SceneObject shown, float lifetime)
    {
        await Wait.Seconds(lifetime, Timing.Scaled, shown.Life);
        shown.Destroy();
    }
}
