using Engine;

namespace Halden.Combat.Views;

/// <summary>A change of a view that goes along with a named effect.</summary>
public abstract class BehaviourEffectBase : Component
{
    /// <param name="isPlayer">The entity belongs to the local player.</param>
    public abstract void ChangeShow(bool isShow, bool isPlayer);
}

/// <summary>A named effect of a view, as ice on what is frozen. Its object lives while the effect is shown.</summary>
public sealed class BehaviourEffectProxy(string effectId) : Component
{
    public string EffectId => effectId;
    public List<BehaviourEffectBase> AdditionalEffects { get; } = [];

    public void ChangeShow(bool isShow, bool isPlayer)
    {
        foreach (var effect in AdditionalEffects) effect.ChangeShow(isShow, isPlayer);
        Object.Active = isShow;
    }
}

/// <summary>Puts other materials on some parts; at its end every part of the skin has its own again.</summary>
public sealed class BehaviourMaterialEffectProxy(Skin skin) : BehaviourEffectBase
{
    public List<MeshMaterialMap> MeshMaterialMap { get; } = [];

    public override void ChangeShow(bool isShow, bool isPlayer)
    {
        if (isShow)
            foreach (var (renderer, material, materialEnemy) in MeshMaterialMap) renderer.Material = isPlayer ? material : materialEnemy ?? material;
        else
            foreach (var mesh in skin.SkinMeshes) mesh.Renderer.Material = mesh.BaseMaterial;
    }
}

/// <param name="MaterialEnemy">For entities of others; none when all look alike.</param>
public sealed record MeshMaterialMap(Visual Renderer, Material Material, Material? MaterialEnemy = null);
