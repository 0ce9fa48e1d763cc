/*
 * Moves the combat camera to the player's nexus once and succeeds; the camera is not held there
 * afterwards.
 */
using Engine;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Data;
using Halden.Match;
using Halden.Match.Input;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

/// <summary>Brings the player's nexus into the middle of the picture.</summary>
public sealed class MoveCameraToNexusStep : BaseScenarioStep
{
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly World world = null!;

    [DataName("MoveCameraToNexus")]
    public MoveCameraToNexusStep(EmptyData _) { }

    protected override async Task<Result> Run(CancellationToken token)
    {
        // A missing camera only fails the step, while a missing nexus throws.
        if (world.MainCamera?.Object.Get<CombatCamera>() is not { } camera) return Result.Failed;
        var nexus = entityService.GetNexus(gameService.PlayerId) ?? throw new InvalidOperationException("The player has no nexus");
        // Going through the cell puts the camera where the map places that cell, not at the exact
        // position of the nexus.
        camera.Position = Map.CellToWorld2D(Map.WorldToCell(nexus.Position));
        return Result.Success;
    }
}
