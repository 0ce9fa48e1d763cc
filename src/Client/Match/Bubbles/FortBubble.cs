/*
 * Adds a chest to the tower bubble and plays its opening when the camp is lost. SetEntity decides
 * once whether the chest can still be won; UpdateView waits for the fall and starts the motion a
 * single time. A chest that can be won keeps the bubble valid after the entity is gone, so that
 * the motion has something to play on.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Pve;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>
/// Over a camp of a survival match: its chest, ticked off when it was taken before. When the camp falls, the chest is shown
/// to be won; then the bubble stays, faded, until the match is cleared.
/// </summary>
public sealed class FortBubble(SideTone side) : TowerBubble(side)
{
    const float chestContainerScaleTime = .5f, chestContainerScaleValue = 1.3f, chestHalfFadeTime = .3f, chestCheckmarkScale = 1.3f, chestFullFadeTime = 1;
    static readonly SkiaSharp.SKColor chestIconFadeColor = new(128, 128, 128, 128);

    [ZInject] readonly PveService pveService = null!;

    readonly Image chestIcon = Icon("chest_small", 64), chestCheckmarkIcon = Icon("check", 40);
    readonly Group chestContainer = new();

    Component? body;
    IVictim? victim;
    /// <summary>
    /// isUnlocked says that the chest was not taken before and can still be won; isAnimate, that
    /// its opening has begun.
    /// </summary>
    bool isUnlocked, isAnimate;

    public override bool IsValid => isUnlocked || base.IsValid;

    public override void SetEntity(IEntity entity)
    {
        victim = entity.GetModuleComponent<IVictim>();
        // The victim, this flag and the chest's look are set before base.SetEntity, because that
        // already calls UpdateView, which reads them.
        isUnlocked = !IsDefeated(Map.WorldToIndex(entity.GetLastPosition()));
        chestCheckmarkIcon.Object.Active = !isUnlocked;
        if (!isUnlocked) chestIcon.Color = chestIconFadeColor;
        base.SetEntity(entity);
    }

    public override void UpdateView()
    {
        // This is checked before the base update. When the camp changes owner, base.UpdateView
        // turns base.IsValid false in one call, and the chest opens in the next. A dead victim
        // opens it at once.
        if (!isAnimate && isUnlocked && (!base.IsValid || victim is not { IsAlive: true })) OpenChest();
        base.UpdateView();
    }

    /// <summary>For development: plays the chest's motion while the camp still stands.</summary>
    public void TestAnim() => OpenChest();

    protected override Component Build()
    {
        chestContainer.With(chestIcon.Pin(.5f, .5f), chestCheckmarkIcon.Pin(.5f, .5f, 18, -14));
        body = base.Build();
        return Layers(body.Pin(.5f, .5f), chestContainer.Pin(.5f, .5f, 0, 64));
    }

    void OpenChest()
    {
        isAnimate = true;
        // Only the bar and timer go. The chest lies beside them in the layers, not inside the
        // body, and so stays visible.
        body!.Object.Active = false;
        chestCheckmarkIcon.Rect.Scale = new(chestCheckmarkScale);
        chestCheckmarkIcon.Alpha = 0;
        // Takes 1.8 seconds in all: the chest grows for .5, then greys for .3 while the check mark
        // shrinks from 1.3 to 1 and appears, then both fade for 1.
        new Sequence(Object)
            .Append(chestContainer.Rect.ScaleTo(chestContainerScaleValue, chestContainerScaleTime).Ease(Ease.OutCirc))
            .Append(() => chestCheckmarkIcon.Object.Active = true)
            .Append(chestIcon.ColorTo(chestIconFadeColor, chestHalfFadeTime))
            .Join(chestCheckmarkIcon.Rect.ScaleTo(1, chestHalfFadeTime))
            .Join(chestCheckmarkIcon.FadeTo(1, chestHalfFadeTime))
            .Append(chestIcon.FadeTo(0, chestFullFadeTime))
            .Join(chestCheckmarkIcon.FadeTo(0, chestFullFadeTime));
    }

    bool IsDefeated(int tile)
    {
        // With no current game or an unknown region this is false, and the saved match alone
        // decides.
        bool isCampDefeated = gameService.CurrentGame is { } game
            && pveService.GetRegion(game.RegionId)?.DefeatedCamps.ContainsKey(tile) == true;
        return isCampDefeated || pveService.HasOpenCardInSavedMatch(tile);
    }
}
