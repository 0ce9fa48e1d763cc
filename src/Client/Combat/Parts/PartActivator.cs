/*
 * Prepares a whole list of parts, then runs them in order, each on the result of the one before.
 * DoParts takes a store per run, so runs that overlap at an await do not share part lists. They do
 * share LastResult: each run writes it again as soon as its await returns and reads it before the
 * next one. Another await between that write and read would let runs mix.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Parts;

/// <summary>Runs lists of parts for one entity, also several at once.</summary>
public sealed class PartActivator(string name, EntityId entityId, PartFactory partFactory, GameService gameService)
{
    readonly Stack<RunStore> spareStores = [];

    /// <summary>The result of the run that acted last. It can be used until the next run begins.</summary>
    public AttackPartResult LastResult { get; set; } = null!;

    /// <summary>False when the list was broken off.</summary>
    public async LightTask<bool> DoParts(
        IEntity attacker, IEntity target, IReadOnlyList<Part> parts, Vector3 muzzleDelta, CancellationToken token)
    {
        var store = spareStores.Count > 0 ? spareStores.Pop() : new();
        try
        {
            LastResult = store.NextResult().Begin(attacker, target, attacker.GetLastPosition(), muzzleDelta, attacker.Level);
            if (!Prepare(parts, store.Parts)) return false;
            for (int i = 0; i < store.Parts.Count; i++)
            {
                token.ThrowIfCancellationRequested();
                if (!gameService.IsValidGame) return false;
                if (!CheckFilter(store.Parts[i])) continue;
                LastResult = await store.Parts[i].CreatePart(LastResult, token);
                if (!LastResult.IsSuccess) return Fail("begin", store.Parts, i);
            }
            return true;
        }
        finally
        {
            // Also reached when a part throws or the token is cancelled, so the store is kept for
            // later runs.
            store.Rewind();
            spareStores.Push(store);
        }
    }

    /// <summary>
    /// Every filter has to match. A flag that was not set is logged and reads as false, so a filter
    /// that wants false still lets the part run.
    /// </summary>
    public bool CheckFilter(IAttackPart part)
    {
        var filters = part.GetFilters();
        for (int i = 0; i < filters.Count; i++)
            if (LastResult.GetFilter(filters[i].Id) != filters[i].IsProcess) return false;
        return true;
    }

    public override string ToString() => $"{name} of {entityId}";

    bool Prepare(IReadOnlyList<Part> definitions, List<IAttackPart> parts)
    {
        for (int i = 0; i < definitions.Count; i++)
        {
            // Parts are read back by the index of their definition, so the list has to be empty
            // when Prepare begins.
            parts.Add(partFactory.Create(definitions[i]));
            LastResult = parts[i].PrepareAttackPart(LastResult);
            if (!LastResult.IsSuccess) return Fail("prepare", parts, i);
        }
        return true;
    }

    bool Fail(string step, List<IAttackPart> parts, int index)
    {
        EngineConsole.Log($"Failed to do part (module {name}): Failed to {step} {parts[index]} (index {index})");
        foreach (var part in parts[index..]) part.Dispose();
        return false;
    }
}
