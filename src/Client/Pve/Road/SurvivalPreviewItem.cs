/*
 * Builds one point of the road from its diorama, post, number, clouds and two sets of toys, and
 * offers switches for their looks. Created starts the point clouded, unwound and not opening;
 * later calls change each of these separately. ToggleOpened sets the clouds at once, while
 * ShowOpenEffect dissolves them over time.
 */
using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Art.Road;

namespace Halden.Pve.Road;

/// <summary>One point of the road. It knows nothing of its region: the road's window says how it looks.</summary>
public sealed class SurvivalPreviewItem : Component
{
    /// <summary>Seconds in which the clouds dissolve, and in which the lamp goes from one colour to the other.</summary>
    const float maskSpeed = .5f, openingColorTime = .5f;
    static readonly Vector3 openingColor = Vector3.One, highlightLabelColor = Palette.Player * .7f;

    readonly Vector3 defaultLabelColor;
    readonly NumberPlate label = new();
    readonly CloudCover fogMask = new();
    readonly DioramaView body;
    readonly WindingPost energy;
    readonly DioramaToys activeObjects, inactiveObjects;

    public SurvivalPreviewItem(int place)
    {
        body = new(place);
        energy = new(place);
        activeObjects = new(place, areWound: true);
        inactiveObjects = new(place, areWound: false);
        // Read before any highlight, so that ToggleHighlight can return to it.
        defaultLabelColor = label.Color;
        Object.Pose.LocalPosition = RoadLayout.Place(place);
        this.With(body, energy, activeObjects, inactiveObjects, fogMask, label);
    }

    /// <summary>
    /// In world space, unlike the local place set in the constructor: under a road standing at x =
    /// 500, a local x of 2 gives 502.
    /// </summary>
    public Vector3 Position => Object.Pose.Position;

    public void SetNumber(int number) => label.Text = $"{number}";
    public void SetLabelAlpha(float alpha) => label.Alpha = alpha;
    public void ToggleOpened(bool opened) => fogMask.Amount = opened ? 0 : 1;

    public void ToggleHighlight(bool enabled)
    {
        label.Color = enabled ? highlightLabelColor : defaultLabelColor;
        body.IsHighlighted = enabled;
    }

    public void ToggleActiveObjects(bool enabled)
    {
        // Exactly one of the two sets is active after this call.
        inactiveObjects.Object.Active = !enabled;
        activeObjects.Object.Active = enabled;
        body.IsWound = enabled;
        energy.IsWound = enabled;
    }

    /// <summary>The lamp of the post pulses while the region is being opened.</summary>
    public void ToggleOpening(bool opening)
    {
        // The pulse repeats without end, so it is stopped first; otherwise it would go on
        // overwriting the tint, and repeated calls would pile up tweens.
        energy.Object.KillTweens();
        energy.Shines = opening;
        energy.TintColor = WindingPost.Lit;
        if (!opening) return;
        void Tint(float part) => energy.TintColor = Vector3.Lerp(WindingPost.Lit, openingColor, part);
        new Tween(energy.Object, openingColorTime, () => Tint).Repeat(Rounds.Yoyo);
    }

    public void ShowOpenEffect() => ShowOpenEffect(Object.Life).Forget();

    public Task ShowOpenEffect(CancellationToken token)
    {
        // A random seed varies the clouds from one showing to the next.
        fogMask.Seed = new(Random.Shared.NextSingle(), Random.Shared.NextSingle());
        fogMask.Amount = 1;
        // Amount falls from 1 to 0: after .2 of the .5 seconds an even tween has part .4 and
        // leaves .6. The task lets a caller wait for the end.
        return new Tween(fogMask.Object, maskSpeed, () => part => fogMask.Amount = 1 - part).ToFrameTask(token);
    }

    protected override void Created()
    {
        ToggleOpened(false);
        ToggleOpening(false);
        ToggleActiveObjects(false);
    }
}
