using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Match;

namespace Halden.Combat.Views;

/// <summary>Places what is seen for a while: explosions, signs, flames. What is over is kept for the next time.</summary>
public sealed class EffectFactory(Scope container) : ITickable
{
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;

    readonly List<Shown> shown = [];
    readonly Dictionary<string, Stack<SceneObject>> hidden = [];

    SceneObject Root
    {
        get
        {
            if (!field.Exists()) field = Helper.FindSceneObject("effects", create: true)!;
            return field;
        }
    }

    /// <param name="source">Its owner's colours are shown.</param>
    /// <param name="bearer">The effect moves with it and ends with it at the latest; none for one that stays where it is.</param>
    /// <param name="holder">Who may hide it before its time is over.</param>
    /// <returns>The caller may use it only until the effect ends: then it is used again for others.</returns>
    public SceneObject Show(
        string blueprint, Vector3 position, float lifetime, IEntity? source, IEntity? bearer = null, object? holder = null)
    {
        var effect = Take(blueprint);
        var view = bearer?.GetTransform()?.Get<EntityBehaviour>();
        effect.MoveTo(view?.Stand ?? Root);
        effect.Pose.LocalScale = Vector3.One;
        effect.Pose.Position = position + (view?.Aside ?? default);
        if (source != null) Paint(effect, Helper.GetPlayerFaction(gameService, source.PlayerId));
        effect.Active = true;
        shown.Add(new(effect, blueprint, effect.Pose.LocalRotation, clock.Scaled + lifetime, bearer, holder));
        return effect;
    }

    /// <summary>Ends what is still shown for this holder.</summary>
    public void Hide(object holder)
    {
        for (int i = shown.Count - 1; i >= 0; i--)
            if (shown[i].Holder == holder) HideAt(i);
    }

    public void Tick()
    {
        for (int i = shown.Count - 1; i >= 0; i--)
            if (clock.Scaled >= shown[i].End || shown[i].Bearer is { IsValid: false }) HideAt(i);
    }

    void HideAt(int index)
    {
        var (effect, blueprint, rotation, _, _, _) = shown[index];
        shown.RemoveAt(index);
        if (!effect.Exists()) return; // The effect was destroyed with its bearer.
        effect.Active = false;
        effect.MoveTo(Root);
        effect.Pose.LocalRotation = rotation;
        StackOf(blueprint).Push(effect);
    }

    SceneObject Take(string blueprint)
    {
        if (StackOf(blueprint).TryPop(out var effect)) return effect;
        effect = Assetry.InstantiateSync<Component>(blueprint, null, container).Object;
        effect.Active = false;
        return effect;
    }

    Stack<SceneObject> StackOf(string blueprint)
    {
        if (!hidden.ContainsKey(blueprint)) hidden[blueprint] = [];
        return hidden[blueprint];
    }

    void Paint(SceneObject effect, FactionEnum faction)
    {
        if (effect.Get<EntityBehaviour>() is { } view) Helper.SetSkin(view.Skin, faction, settings);
        else if (effect.Get<Visual>() is { } visual) visual.Look.Side = Helper.GetColor(faction, settings);
    }

    /// <param name="Rotation">As its blueprint has it.</param>
    readonly record struct Shown(SceneObject Effect, string Blueprint, Quaternion Rotation, double End, IEntity? Bearer, object? Holder);
}
