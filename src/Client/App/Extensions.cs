using System.Numerics;
using Engine;
using Halden.Services;

namespace Halden.App;

/// <summary>Small operations on scene objects, tweens and collections that all features use.</summary>
public static class Extensions
{
    /// <summary>A copy under a parent: in its origin, at its own size, switched on.</summary>
    public static SceneObject Clone(this SceneObject origin, SceneObject? parent) => Clone(origin, parent, isActive: true);

    /// <summary>The same beside the original.</summary>
    public static SceneObject Clone(this SceneObject origin, bool setAcitve) => Clone(origin, origin.Parent, setAcitve);

    public static T Clone<T>(this T origin, SceneObject? parent) where T : Component => origin.Object.Clone(parent).Get<T>()!;
    public static T Clone<T>(this T origin, bool setAcitve) where T : Component => origin.Object.Clone(setAcitve).Get<T>()!;

    /// <inheritdoc cref="Wait.Forget(Task)"/>
    public static void Run(this Task task) => task.Forget();

    public static T GetOrAddComponent<T>(this SceneObject parent) where T : Component, new() => parent.Get<T>() ?? parent.Add(new T());

    /// <summary>-1 in an empty list.</summary>
    public static int RandomIndex<T>(this IReadOnlyCollection<T> list) => list.Count == 0 ? -1 : RandomService.Range(0, list.Count, usePool: false);

    /// <summary>None of an empty list.</summary>
    public static T? RandomValue<T>(this IReadOnlyList<T> list) => list.Count == 0 ? default : list[list.RandomIndex()];

    public static T? RandomValue<T>(this IEnumerable<T> sequence, Func<T, bool>? predicate = null) =>
        sequence.Where(predicate ?? (static _ => true)).MinBy(static _ => RandomService.Value);

    /// <summary>The items that the enumerator has not reached yet. They can be walked through only once.</summary>
    public static IEnumerable<T> Iterate<T>(this IEnumerator<T> iterator)
    {
        while (iterator.MoveNext()) yield return iterator.Current;
    }

    /// <summary>A token that ends with the given one or with the component's object, whichever comes first.</summary>
    public static CancellationToken GetTokenWithDestroy(this Component beh, CancellationToken token)
    {
        var source = CancellationTokenSource.CreateLinkedTokenSource(token);
        beh.Object.Life.Register(() =>
        {
            source.Cancel();
            source.Dispose();
        });
        return source.Token;
    }

    /// <summary>Fades, then takes the group off its object, also when it is interrupted.</summary>
    public static Tween DoFadeWithDestroy(this Group canvasGroup, float alpha, float time)
    {
        var tween = canvasGroup.FadeTo(alpha, time);
        tween.Killed += canvasGroup.Remove;
        return tween;
    }

    /// <summary>Makes the object transparent at once; the tween brings it back.</summary>
    public static Tween DoFadeIn(this SceneObject item, float time) => item.Add(new Group { Alpha = 0 }).DoFadeWithDestroy(1, time);

    /// <summary>Scrolls a list until a place of its content, counted from the top, stands at a share of the view's height.</summary>
    public static Tween DOVerticalAnchorPosY(this ScrollView scrollRect, float pos, float duration, float pivot)
    {
        float height = scrollRect.Rect.Size.Y, room = scrollRect.Content.Size.Y - height;
        float part = room == 0 ? 0 : Math.Clamp((pos - height * pivot) / room, 0, 1);
        float target = float.Lerp(part, 1 - part, Math.Clamp(scrollRect.Content.Pivot.Y, 0, 1));
        void ScrollTo(float y) => scrollRect.NormalizedPosition = scrollRect.NormalizedPosition with { Y = y };
        return Motions.Change(scrollRect.Object, duration, () => scrollRect.NormalizedPosition.Y, ScrollTo, target, float.Lerp);
    }

    /// <summary>Turns the object so that its upper side looks at a point of the interface's world.</summary>
    public static void LookAt2D(this RectTransform transform, Vector2 target)
    {
        var way = target - transform.Position;
        transform.Rotation = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) - 90;
    }

    static SceneObject Clone(SceneObject origin, SceneObject? parent, bool isActive)
    {
        var copy = origin.Copy();
        copy.Active = isActive;
        copy.MoveTo(parent);
        copy.Rect.LocalPosition = Vector2.Zero;
        copy.Rect.Scale = Vector2.One;
        copy.Pose.LocalPosition = Vector3.Zero;
        copy.Pose.LocalScale = Vector3.One;
        return copy;
    }
}
