using System.Diagnostics.CodeAnalysis;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Combat.Views;
using Halden.Match;

namespace Halden.Common;

public static partial class Helper
{
    /// <summary>Nobody for whoever is not one of the two.</summary>
    public static PlayerId GetOpponentId(GameService gameService, PlayerId playerId) => GetPlayerFaction(gameService, playerId) switch
    {
        FactionEnum.Player => gameService.EnemyId,
        FactionEnum.Enemy => gameService.PlayerId,
        _ => Constants.noPlayer,
    };

    public static FactionEnum GetPlayerFaction(GameService gameService, PlayerId playerId) =>
        playerId == gameService.PlayerId ? FactionEnum.Player
        : playerId == Constants.noPlayer || playerId != gameService.EnemyId ? FactionEnum.Neutral
        : FactionEnum.Enemy;

    public static bool IsValidEntity([NotNullWhen(true)] IEntity? entity) => entity is { IsValid: true };

    /// <summary>Gives a skin the colour of its side.</summary>
    public static void SetSkin(Skin? skin, FactionEnum faction, GameSettings settings)
    {
        if (skin == null) return;
        var color = faction switch
        {
            FactionEnum.Player => settings.playerColor,
            FactionEnum.Enemy => settings.enemyColor,
            FactionEnum.Neutral => settings.neutralColor,
            _ => throw new NotImplementedException($"Unknown faction {faction}"),
        };
        skin.Model.Look = skin.Model.Look with { Side = new(color.Red / 255f, color.Green / 255f, color.Blue / 255f) };
    }
}
