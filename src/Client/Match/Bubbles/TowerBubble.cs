/*
 * Adds a spawn timer and a sign for missing room to the entity bubble of a tower. SetEntity looks
 * for a spawner; without one both stay hidden and only the base class works. With one, each
 * UpdateView passes its progress to UpdateTimer, which moves the bar and decides whether the sign
 * blinks.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>Over a tower. One that sends units shows when the next one is due, and blinks while there is no room for it.</summary>
public class TowerBubble : EntityBubble
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly EntityService entityService = null!;

    readonly SpawnTimer timeContainer = new();
    readonly CustomProgressBarWidget timeBar;
    readonly Image capacityIndicatorImage = Icon("capacity", 32);

    IEntity tower = null!;
    PlayerId playerId;
    ISpawner? spawner;
    PawnModel? spawnMob;
    double timeBlinkTime;

    public TowerBubble(SideTone side) : base(side, HealthBar.Tower()) => timeBar = new(timeContainer.Fill);

    public override void SetEntity(IEntity entity)
    {
        tower = entity;
        playerId = entity.PlayerId;
        spawner = entity.GetModuleComponent<ISpawner>();
        timeContainer.Object.Active = false;
        if (spawner != null)
        {
            // The unit's card is looked up once here, since IsFull needs its capacity again and
            // again.
            spawnMob = cardService.GetPawn(new(spawner.PawnId));
            timeBar.Bind(spawner.GetProgress());
        }
        capacityIndicatorImage.Object.Active = false;
        base.SetEntity(entity);
    }

    public override void UpdateView()
    {
        // Passes the progress on before the base update, which may return early when the owner has
        // changed.
        if (spawner != null) UpdateTimer(spawner.GetProgress());
        base.UpdateView();
    }

    protected override Component Build() => base.Build().With(timeContainer.Pin(.5f, .5f, 34, -16), capacityIndicatorImage.Pin(.5f, .5f, 62, -16));

    void UpdateTimer(float progress)
    {
        const float faded = .7f;
        // The timer is out of sight while the tower is not active.
        timeContainer.Object.Active = tower.IsActive;
        // Room is looked at only when a unit is due. The capacity already used is rounded up, so
        // 8.2 counts as 9; a negative limit never blocks.
        bool isBlocked = progress >= 1 && IsFull();
        if (capacityIndicatorImage.Object.Active != isBlocked)
        {
            // Set only when the sign appears or goes. Set at every update, it would hold the
            // elapsed time at 0 and the sign would not blink.
            timeBlinkTime = clock.Scaled;
            capacityIndicatorImage.Object.Active = isBlocked;
        }
        timeBar.UpdateProgress(progress);
        // Alpha swings between 1 and .7, so the sign does not vanish completely while blinking.
        if (isBlocked) capacityIndicatorImage.Alpha = float.Lerp(1, faded, Ease.PingPong(clock.Scaled - timeBlinkTime));
    }

    /// <summary>The player has no room for one more unit of this kind.</summary>
    bool IsFull() =>
        gameService.GetPlayer().MobCapacity is >= 0 and var capacity && MathF.Ceiling(entityService.GetMobCapacity(playerId)) + spawnMob!.Capacity >= capacity;
}
