/*
 * Keeps a text such as 6/10 in step with the room left for the player's units. Enabling subscribes
 * Refresh to three events and runs it once straight away; disabling undoes the subscriptions.
 * Refresh compares the new figures with the last ones it wrote and calls ShowChange when the total
 * has moved. ShowChange raises an arrow with the difference and leaves it to a sequence to hide
 * both after animationTime.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Registry;
using Halden.Match;
using Halden.Ui;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Hud;

/// <summary>
/// For how many more units the player has room, of how many in all. A change of that total is shown for a moment.
/// </summary>
public sealed class MobCapacityLabel : Widget
{
    const float animationTime = 3;

    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;

    readonly Text label = Label("", 32), diffText = Outlined("", 34);
    readonly Image icon = Icon("arrow_up", 32);
    readonly Stack indicator = Row(2);

    Tween? hiding;
    /// <summary>
    /// Minus one means that no figures have been written yet, so the first real total appears
    /// without an arrow.
    /// </summary>
    int lastCap = -1, lastCurrentCapacity = -1;

    protected override Component Build() =>
        Row(8, Icon("capacity", 38), label, indicator.With(icon, diffText).Pin(.5f, 0, 0, -30))
            .On(Strip(.8f, 14)).Size(196, 52);

    protected override void Enabled()
    {
        indicator.Object.Active = false;
        eventDispatcher.Subscribe<OnEntityCreated>(Refresh);
        eventDispatcher.Subscribe<OnEntityDestroyed>(Refresh);
        eventDispatcher.Subscribe<OnMobCapabilityChanged>(Refresh);
        Refresh();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnEntityCreated>(Refresh);
        eventDispatcher.Unsubscribe<OnEntityDestroyed>(Refresh);
        eventDispatcher.Unsubscribe<OnMobCapabilityChanged>(Refresh);
        hiding?.Kill();
    }

    void Refresh()
    {
        int total = gameService.IsValidGame ? gameService.GetPlayer().MobCapacity : -1;
        if (total < 0)
        {
            label.Value = "";
            return;
        }
        // Used capacity can be a fraction and is rounded up, so a part costs a whole: 3.2 used of
        // 10 leaves 6.
        int free = total - (int)MathF.Ceiling(entityService.GetMobCapacity(gameService.PlayerId));
        if (free == lastCurrentCapacity && total == lastCap) return;
        if (total != lastCap && lastCap != -1) ShowChange(total - lastCap);
        lastCap = total;
        lastCurrentCapacity = free;
        label.Value = $"{free}/{total}";
    }

    void ShowChange(int difference)
    {
        var color = difference > 0 ? Colors.Growth : Colors.Short;
        icon.Sprite = new VectorIcon(difference > 0 ? "arrow_up" : "arrow_down", color, 3);
        diffText.Color = color;
        diffText.Value = GuiHelpers.ToNumberString(difference, alwaysSign: true);
        indicator.Object.Active = true;
        // An earlier countdown has to end first, or it would hide this newer change too soon.
        hiding?.Kill();
        hiding = new Sequence(Object).Pause(animationTime).Then(() => indicator.Object.Active = false);
    }
}
