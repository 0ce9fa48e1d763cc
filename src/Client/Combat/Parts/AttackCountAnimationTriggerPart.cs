/*
 * Sets one animation trigger on the attacking tower or pawn, picked by its attack count, and hands
 * the result on unchanged.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Uses its triggers in turn, from attack to attack.</summary>
public sealed class AttackCountAnimationTriggerPart : Part
{
    [DataName("triggers")] public string[] Triggers { get; init; } = [];

    public override LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        // With three triggers, count 4 picks index 1; the length test keeps the remainder from
        // dividing by zero.
        if (Triggers.Length > 0 && result.Source is ITowerOrPawn { IsValid: true } source && source.GetModuleComponent<IAttacker>() is { } attacker)
            source.SetAnimationTrigger(Triggers[attacker.AttackCount % Triggers.Length]);
        return result;
    }
}
