/*
 * Owns the list of live bubbles and the root objects they hang under, one for each bubble type.
 * BubbleFactory fetches a root, builds a bubble beneath it and registers it; from then on LateTick
 * updates it until IsValid turns false. Destroyed entities and the clearing of a game remove
 * bubbles without waiting for that tick. Initialize must run before GetRoot can find anything.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Ui;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Bubbles;

/// <summary>Keeps what hangs over the field, places it at the end of each frame and removes what is over.</summary>
public sealed class BubbleController : IInitializable, ILateTickable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GuiController guiController = null!;

    readonly Dictionary<UIBubbleTypeEnum, SceneObject> roots = [];
    readonly List<IBubble> bubbles = [], needRemove = [];

    public void Initialize()
    {
        eventDispatcher.Subscribe<OnEntityDestroyed>(OnEntityDestroyed);
        eventDispatcher.Subscribe<OnGameClear>(OnGameClear);
        var layer = guiController.GetRoot(UILayerEnum.Bubbles)!.Object;
        layer.Add(new CombatBubblesHider());
        foreach (var type in Enum.GetValues<UIBubbleTypeEnum>())
        {
            roots[type] = new($"{type}");
            layer.Add(roots[type]);
            GuiHelpers.SetFullScreenRect(roots[type]);
        }
    }

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnEntityDestroyed>(OnEntityDestroyed);
        eventDispatcher.Unsubscribe<OnGameClear>(OnGameClear);
    }

    public void LateTick()
    {
        var loop = Loop.Current;
        // Invalid bubbles are only collected here, since removing from a list during its own
        // foreach would throw on the next step.
        foreach (var bubble in bubbles)
            if (bubble.IsValid) loop.Try(Update, bubble);
            else needRemove.Add(bubble);
        foreach (var bubble in needRemove)
        {
            UnregisterBubble(bubble);
            bubble.Destroy();
        }
        // Without this the next frame would try to unregister the same bubbles again and log an
        // error for them.
        needRemove.Clear();
    }

    public void RegisterBubble(IBubble bubble)
    {
        // Placed before the first LateTick, so the bubble must already know its entity or point
        // when it is registered.
        bubble.RecalculatePosition();
        bubbles.Add(bubble);
    }

    public void UnregisterBubble(IBubble bubble)
    {
        // An unknown bubble is logged, not thrown, so the caller still goes on to destroy it.
        if (!bubbles.Remove(bubble)) EngineConsole.LogError($"Failed to remove a bubble {bubble}");
    }

    public SceneObject? GetRoot(UIBubbleTypeEnum type)
    {
        if (roots.TryGetValue(type, out var root)) return root;
        EngineConsole.LogError($"Failed to get a bubble root for {type}");
        return null;
    }

    static void Update(IBubble bubble)
    {
        // Position comes before the view, so UpdateView runs with this frame's place.
        if (bubble.NeedRecalculatePosition) bubble.RecalculatePosition();
        bubble.UpdateView();
    }

    /// <summary>
    /// The event doesn't say which entity went, so the whole list is checked and the predicate
    /// destroys what it removes.
    /// </summary>
    void OnEntityDestroyed() => bubbles.RemoveAll(static bubble =>
    {
        if (bubble.IsValid) return false;
        bubble.Destroy();
        return true;
    });

    void OnGameClear()
    {
        // Valid bubbles go too, but the roots stay for the next game.
        foreach (var bubble in bubbles) bubble.Destroy();
        bubbles.Clear();
    }
}
