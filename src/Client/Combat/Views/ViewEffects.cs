using Engine;
using Halden.Art;
using Halden.Art.Effects;

namespace Halden.Combat.Views;

/// <summary>The effects that buffs switch by name: those below, and any template, which then stands at the figure's feet.</summary>
static class ViewEffects
{
    /// <returns>Hidden at first; none for an unknown name.</returns>
    public static BehaviourEffectProxy? Make(string effectId, Skin skin, FigureView figureView)
    {
        var effect = new BehaviourEffectProxy(effectId);
        effect.Object.Active = false;
        effect.Object.Pose.LocalScale = figureView.Figure.FieldScale * (figureView.Figure is UnitFigure ? .6f : 1);
        if (effectId == "frost")
        {
            effect.Object.Add(new Frost());
            Dress(new(figureView, Materials.Frozen));
        }
        else if (effectId == "invisible") Dress(new(figureView, Materials.Veiled, Materials.Unseen));
        else if (Template.Exists(effectId)) effect.With(Assetry.LoadAssetSync<Component>(effectId)!);
        else return null;
        return effect;

        void Dress(MeshMaterialMap material)
        {
            var dress = new BehaviourMaterialEffectProxy(skin);
            dress.MeshMaterialMap.Add(material);
            effect.AdditionalEffects.Add(effect.Object.Add(dress));
        }
    }
}
