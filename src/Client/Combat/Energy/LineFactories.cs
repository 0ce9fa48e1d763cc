using Engine;
using Halden.App;
using Halden.Common;

namespace Halden.Combat.Energy;

/// <summary>Makes the lines of one template, under the scene's root "paths".</summary>
public abstract class LineFactory(Scope container, string template)
{
    public SceneObject Create() =>
        Assetry.InstantiateSync<Component>(template, Helper.FindSceneObject("paths", create: true), container).Object;
}

/// <summary>Also there outside a battle, for the survival road.</summary>
public sealed class PathLineFactory(Scope container, GameSettings settings)
    : LineFactory(container, settings.playerEnergyLine), IDefaultBindGlobal;

public sealed class EnemyPathLineFactory(Scope container, GameSettings settings)
    : LineFactory(container, settings.enemyEnergyLine);

public sealed class CapturePathLineFactory(Scope container, GameSettings settings)
    : LineFactory(container, settings.captureEnergyLine);
