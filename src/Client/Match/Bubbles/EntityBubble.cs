/*
 * Binds a bubble to one entity and draws its health, level and hits. SetEntity comes first: it
 * remembers the owner and the starting health, then updates once. UpdateView compares the entity
 * with those remembered values and changes the bar where they differ. A new owner makes the bubble
 * invalid for good. Derived classes add to SetEntity, UpdateView and Build, and call the base
 * versions.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Buffs;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Common;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>The health and level of a tower, unit or nexus. When it changes hands, a new bubble in the other colours takes over.</summary>
public abstract class EntityBubble : BaseBubble
{
    /// <summary>For development: all of them print their health.</summary>
    [ThreadStatic] public static bool showBubbleDigits;

    const float flashFading = 2;

    [ZInject] readonly BuffController buffController = null!;

    readonly SideTone side;
    readonly HealthBar bar;
    readonly CustomProgressBarWidget healthBar;
    readonly Text debugUi = Outlined("", 26);

    IEntity? entity;
    IVictim? victim;
    PlayerId playerId;
    bool isValid = true;
    int lastLevel = -1;
    float lastHealth;

    /// <param name="showAlways">Otherwise the bar is hidden at full health.</param>
    protected EntityBubble(SideTone side, HealthBar bar, bool showAlways = false) : base(new(0, 60))
    {
        this.side = side;
        this.bar = bar;
        healthBar = new(bar.Fill, showAlways);
    }

    /// <summary>
    /// An entity without an IVictim module never gets a valid bubble.
    /// </summary>
    public override bool IsValid => isValid && victim != null && entity is { IsValid: true };
    public override bool NeedRecalculatePosition => true;

    public virtual void SetEntity(IEntity entity)
    {
        Object.Name = $"bubble_{entity.EntityId}";
        this.entity = entity;
        playerId = entity.PlayerId;
        victim = entity.GetModuleComponent<IVictim>();
        if (victim != null)
        {
            healthBar.Bind(Part(victim));
            // Set before the first UpdateView, or the bar would flash as if the entity had just
            // been healed from 0.
            lastHealth = victim.Health;
        }
        UpdateView();
        RecalculatePosition();
    }

    public override void UpdateView()
    {
        if (entity == null || victim == null) return;
        // The return keeps the new owner's level and health from being drawn in the old owner's
        // colours.
        if (entity.PlayerId != playerId)
        {
            isValid = false;
            return;
        }
        debugUi.Value = showBubbleDigits ? $"{victim.Health:0}/{victim.MaxHealth:0}" : "";
        if (entity.Level != lastLevel)
        {
            lastLevel = entity.Level;
            bar.Show(side, entity.Level);
        }
        UpdateFlash(victim.Health);
        healthBar.UpdateProgress(Part(victim));
        // Only the entities of others vanish under the buff; the player still sees the bubbles of
        // his own invisible units.
        if (playerId != gameService.PlayerId) Object.Active = buffController.GetBuffForEntity<InvisibleBuff>(entity.EntityId) == null;
    }

    protected override Component Build() => Layers(bar.Pin(.5f, .5f, 9, 14), debugUi.Pin(.5f, .5f, 0, 44));

    protected override Vector3 GetPosition() => entity!.GetPoint(0);
    /// <summary>
    /// An override of (0, 0) counts as none and leaves the usual offset.
    /// </summary>
    protected override Vector2 GetOffset() => entity!.BubbleOffsetOverride is var own && own != default ? own : base.GetOffset();

    void UpdateFlash(float health)
    {
        // While health is unchanged the flash dims by 2 a second, about .033 in a frame at 60 a
        // second. Any change starts it anew, with true for a gain and false for a loss.
        if (health == lastHealth) bar.Dim(flashFading * clock.Delta);
        else bar.Flash(health > lastHealth);
        lastHealth = health;
    }

    /// <summary>
    /// 150 of 200 gives .75; health above the maximum is cut to 1.
    /// </summary>
    static float Part(IVictim victim) => Math.Clamp(victim.Health / victim.MaxHealth, 0, 1);
}
