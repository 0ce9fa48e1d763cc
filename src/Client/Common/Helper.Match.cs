/*
 * Sorts players into factions as the local player sees them, and colours skins accordingly.
 * GetPlayerFaction compares an id with the two players of the GameService; GetOpponentId builds on
 * its answer. SetSkin takes a faction and writes colours from the GameSettings, or from the mesh
 * itself, into the Look of each part.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Combat.Views;
using Halden.Match;
using SkiaSharp;

namespace Halden.Common;

public static partial class Helper
{
    /// <summary>Any number, for a match that no server has numbered.</summary>
    public static int GetUniqueId() => Guid.NewGuid().GetHashCode();

    /// <summary>The other player of the match; nobody if the given one does not fight in it.</summary>
    public static PlayerId GetOpponentId(GameService gameService, PlayerId playerId) => GetPlayerFaction(gameService, playerId) switch
    {
        FactionEnum.Player => gameService.EnemyId,
        FactionEnum.Enemy => gameService.PlayerId,
        _ => Constants.noPlayer,
    };

    /// <summary>
    /// The test for noPlayer comes before the enemy is assumed: if EnemyId is itself noPlayer, what
    /// belongs to nobody still counts as Neutral.
    /// </summary>
    public static FactionEnum GetPlayerFaction(GameService gameService, PlayerId playerId) =>
        playerId == gameService.PlayerId ? FactionEnum.Player
        : playerId == Constants.noPlayer || playerId != gameService.EnemyId ? FactionEnum.Neutral
        : FactionEnum.Enemy;

    public static bool IsValidEntity([NotNullWhen(true)] IEntity? entity) => entity is { IsValid: true };

    /// <summary>Gives a skin the colours of its side.</summary>
    public static void SetSkin(Skin? skin, FactionEnum faction, GameSettings settings)
    {
        // A view without a skin may be passed in; nothing happens then.
        if (skin == null) return;
        var color = GetColor(faction, settings);
        foreach (var mesh in skin.SkinMeshes) mesh.Renderer.Look.Side = color;
        foreach (var particles in skin.ColorParticles) particles.Look.Side = color;
        foreach (var mesh in skin.SkinColorMeshes)
            mesh.Renderer.Look.Side = faction switch { FactionEnum.Player => mesh.PlayerColor, FactionEnum.Enemy => mesh.EnemyColor, _ => mesh.NeutralColor };
        // Energy knows two colours only: each faction other than Player, Neutral included, gets
        // enemyColor.
        if (skin.EnergyMesh != null) skin.EnergyMesh.Look.Side = ToVector(faction == FactionEnum.Player ? settings.playerColor : settings.enemyColor);
    }

    /// <summary>
    /// A new faction needs a colour here, or SetSkin throws before it has coloured anything.
    /// </summary>
    public static Vector3 GetColor(FactionEnum faction, GameSettings settings) => ToVector(faction switch
    {
        FactionEnum.Player => settings.playerColor,
        FactionEnum.Enemy => settings.enemyColor,
        FactionEnum.Neutral => settings.neutralColor,
        _ => throw new NotImplementedException($"Unknown faction {faction}"),
    });

    /// <summary>
    /// Bytes become shares of one, so 51 turns into 0.2; alpha is dropped.
    /// </summary>
    static Vector3 ToVector(SKColor color) => new(color.Red / 255f, color.Green / 255f, color.Blue / 255f);
}
