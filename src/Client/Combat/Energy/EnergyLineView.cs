/*
 * Gives an energy line its look at creation: a line mark in the colour of its side and a material
 * offset effect running at speed 1 along X. The sealed classes differ only in template and side,
 * and the settings turn that side into a colour.
 */
using Engine;
using Halden.App;
using Halden.Art.Effects;
using Halden.Combat.Entities;
using Halden.Combat.Views;
using Halden.Common;

namespace Halden.Combat.Energy;

/// <summary>A line in the colour of one side, with arrows that wander along it.</summary>
public abstract class EnergyLineView(FactionEnum side) : Component
{
    [ZInject] readonly GameSettings settings = null!;

    protected override void Created()
    {
        Object.Add(Marks.EnergyLine(Helper.GetColor(side, settings)));
        Object.Add(new OffsetMaterialEffect { OffsetSpeedX = 1 });
    }
}

[Template("player_energy_line")]
public sealed class PlayerEnergyLineView() : EnergyLineView(FactionEnum.Player);

[Template("enemy_energy_line")]
public sealed class EnemyEnergyLineView() : EnergyLineView(FactionEnum.Enemy);

[Template("capture_energy_line")]
public sealed class CaptureEnergyLineView() : EnergyLineView(FactionEnum.Neutral);
