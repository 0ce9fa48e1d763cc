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

    readonly List<(SceneObject Effect, string Blueprint, double End, IEntity? Bearer)> shown = [];
    readonly Dictionary<string, Stack<SceneObject>> hidden = [];

    SceneObject Root => field.Exists() ? field : field = Helper.FindSceneObject("effects", create: true)!;

    /// <param name="source">Its owner's colours are shown.</param>
    /// <param name="bearer">The effect moves with it and ends with it at the latest; none for one that stays where it is.</param>
    public SceneObject Show(string blueprint, Vector3 position, float lifetime, IEntity? source, IEntity? bearer = null)
    {
        var effect = Take(blueprint);
        effect.MoveTo(bearer?.GetTransform() ?? Root);
        effect.Pose.LocalRotation = Quaternion.Identity;
        effect.Pose.LocalScale = Vector3.One;
        effect.Pose.Position = position;
        if (source != null) Paint(effect, Helper.GetPlayerFaction(gameService, source.PlayerId));
        effect.Active = true;
        shown.Add((effect, blueprint, clock.Scaled + lifetime, bearer));
        return effect;
    }

    /// <summary>Before its time is over.</summary>
    public void Hide(SceneObject? effect)
    {
        int index = shown.FindIndex(entry => entry.Effect == effect);
        if (index >= 0) Hide(index);
    }

    public void Tick()
    {
        for (int i = shown.Count - 1; i >= 0; i--)
            if (clock.Scaled >= shown[i].End || shown[i].Bearer is { IsValid: false }) Hide(i);
    }

    void Hide(int index)
    {
        var (effect, blueprint, _, _) = shown[index];
        shown.RemoveAt(index);
        if (!effect.Exists()) return; // It has gone with its bearer.
        effect.Active = false;
        effect.MoveTo(Root);
        StackOf(blueprint).Push(effect);
    }

    SceneObject Take(string blueprint)
    {
        if (StackOf(blueprint).TryPop(out var effect)) return effect;
        effect = container.Instantiate<Component>(blueprint, null).Object;
        effect.Active = false;
        return effect;
    }

    Stack<SceneObject> StackOf(string blueprint) => hidden.TryGetValue(blueprint, out var stack) ? stack : hidden[blueprint] = [];

    void Paint(SceneObject effect, FactionEnum faction)
    {
        if (effect.Get<EntityBehaviour>() is { } view) Helper.SetSkin(view.Skin, faction, settings);
        else if (effect.Get<Visual>() is { } visual) visual.Look.Side = Helper.GetColor(faction, settings);
    }
}
