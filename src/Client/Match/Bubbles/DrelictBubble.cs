/*
 * Shows two numbers over an entity: its mana, read again at each update, and its room for units,
 * written once. SetEntity looks up both modules and hides the bubble if either is missing.
 * UpdateView then touches the texts only when the mana has changed.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>Over a neutral tower of a survival match: the mana that it still holds, and the units for which it makes room.</summary>
public sealed class DrelictBubble() : BaseBubble(new(0, 112))
{
    const float nearlyEmpty = .8f;
    static readonly SKColor manaWarningColor = Colors.Short;

    readonly Text manaText = Outlined("", 30, Colors.Mana), mobCapabilityText = Outlined("", 30);
    readonly Stack manaContainer = Row(2);

    ManaModule? mana;
    /// <summary>
    /// A mana value of 0 differs from -1, so the first update writes the text and sets the
    /// visibility even for an empty tower.
    /// </summary>
    int lastMana = -1;

    public IEntity? CurrentEntity { get; private set; }
    public override bool NeedRecalculatePosition => true;

    /// <summary>Without mana and room for units it shows nothing.</summary>
    public void SetEntity(IEntity entity)
    {
        CurrentEntity = entity;
        // Both modules are needed. If one is missing, mana is not assigned, and UpdateView returns
        // early as long as it is null.
        if (entity.GetModuleComponent<ManaModule>() is not { } source || entity.GetModuleComponent<MobCapabilityModule>() is not { } room)
        {
            Object.Active = false;
            return;
        }
        mana = source;
        mobCapabilityText.Value = $"{room.MobCapacityAmount}";
        UpdateView();
    }

    public override void UpdateView()
    {
        if (mana == null || mana.GetManaValue() == lastMana) return;
        lastMana = mana.GetManaValue();
        manaText.Value = $"{lastMana}";
        if (mana.GetAllManaProgress() >= nearlyEmpty) manaText.Color = manaWarningColor;
        // At 0 only the mana part disappears; the room for units stays in view.
        manaContainer.Object.Active = lastMana > 0;
    }

    protected override Component Build()
    {
        manaContainer.With(Icon("mana_drop", 34), manaText);
        var capacity = Row(2, Icon("capacity", 34), mobCapabilityText);
        // The background takes no taps of its own.
        var strip = new Image(Strip()) { CatchesTaps = false };
        return Layers(Row(14, strip.Fill(), manaContainer, capacity).Pad(14, 4, 14, 4).Pin(.5f, .5f));
    }

    protected override Vector3 GetPosition() => CurrentEntity!.GetPoint(0);
}
