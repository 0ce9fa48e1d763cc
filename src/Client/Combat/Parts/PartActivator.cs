using System.Numerics;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Parts;

/// <summary>Runs lists of parts for one entity, also several at once.</summary>
public sealed class PartActivator(string name, EntityId entityId, Prepared<Part> definitions, GameService gameService)
{
    /// <summary>False when the list was broken off.</summary>
    public async Task<bool> DoParts(IEntity attacker, IEntity target, IReadOnlyList<Part> parts, Vector3 muzzleDelta, CancellationToken token)
    {
        if (parts.Count == 0) return true;
        var result = new AttackPartResult(attacker, target, muzzleDelta);
        for (int i = 0; i < parts.Count; i++)
        {
            token.ThrowIfCancellationRequested();
            if (!gameService.IsValidGame) return false;
            if (!CheckFilter(parts[i], result) || await definitions.Get(parts[i]).CreatePart(result, token)) continue;
            EngineConsole.Log($"Failed to do part (module {this}): Failed to begin {parts[i]} (index {i})");
            return false;
        }
        return true;
    }

    public override string ToString() => $"{name} of {entityId}";

    static bool CheckFilter(Part part, AttackPartResult result)
    {
        foreach (var filter in part.Filters)
            if (result.GetFilter(filter.Id) != filter.IsProcess) return false;
        return true;
    }
}
