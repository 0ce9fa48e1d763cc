/*
 * Adds names, rating and a notice of lost connection to the entity bubble of a nexus. SetEntity
 * fills in the player's data once, while UpdateView follows the current game for what can change.
 * GetOffset picks the side of the nexus on which it all hangs.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Data;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>Over a nexus: whose it is, his rating, and whether the opponent has lost the connection.</summary>
public sealed class NexusBubble(SideTone side, bool isPlayer) : EntityBubble(side, HealthBar.Nexus(), showAlways: true)
{
    const float disconnectFadingAlpha = .5f;
    /// <summary>Below the nexus, when the upper edge of the map is near.</summary>
    static readonly Vector2 invertOffset = new(0, -150);
    /// <summary>The player's own bar lies below his nexus: on the other side the bars of attackers would cover it.</summary>
    static readonly Vector2 ownOffset = new(0, -152);

    readonly Text nickNameLabel = Outlined("", 30), ratingLabel = Outlined("", 28);
    readonly Component disconnectContainer =
        Row(12, Icon("network_warning", 44), Label("game_opponent_away", 30)).Pad(20, 0, 24, 0).On(Strip(.85f, 20)).Height(68);
    readonly Group disconnectFadingElements = new();
    /// <summary>
    /// Made in Build, so the bubble must be built before UpdateView runs in a game.
    /// </summary>
    Component ratingContainer = null!;

    IEntity? currentEntity;

    public override void SetEntity(IEntity entity)
    {
        // Needed before base.SetEntity, which recalculates the position; GetOffset may then ask
        // IsHigh for this entity's cell.
        currentEntity = entity;
        var player = isPlayer ? gameService.GetPlayer() : gameService.GetEnemy();
        nickNameLabel.Value = Markup.Plain(player.Nickname);
        ratingLabel.Value = GuiHelpers.ToNumberString(player.Rating);
        base.SetEntity(entity);
    }

    public override void UpdateView()
    {
        if (gameService.CurrentGame is { } game)
        {
            ratingContainer.Object.Active = game.HasRating;
            // Only the enemy's bubble shows the notice. Name and rating are dimmed to half
            // meanwhile, but the health bar is not.
            bool isAway = !isPlayer && game.OpponentDisconnected;
            disconnectContainer.Object.Active = isAway;
            disconnectFadingElements.Alpha = isAway ? disconnectFadingAlpha : 1;
        }
        base.UpdateView();
    }

    protected override Component Build()
    {
        ratingContainer = Row(5, Icon("trophy", 28), ratingLabel);
        // Name and rating have equal widths, with the space on the outer side of each, so a short
        // text stays close to the bar in the middle.
        var name = Row(0, Space(), nickNameLabel).Width(330).Pin(.5f, .5f, -345);
        var rating = Row(0, ratingContainer, Space()).Width(330).Pin(.5f, .5f, 340);
        return base.Build().With(disconnectFadingElements.With(name, rating).Pin(.5f, .5f, 0, 14), disconnectContainer.Pin(.5f, .5f, 0, -70));
    }

    /// <summary>
    /// The order matters: in PvE a nexus high on the map takes the lower offset whoever owns it,
    /// and only then does the player's own offset count. IsHigh needs a game with a level, and is
    /// asked only in PvE.
    /// </summary>
    protected override Vector2 GetOffset() => gameService.GameMode == GameModeEnum.PvE && IsHigh() ? invertOffset : isPlayer ? ownOffset : base.GetOffset();

    /// <summary>
    /// High means above about the lower third: with a map height of 30 the limit is 9.9, so a cell
    /// with Y 10 is high and one with Y 9 is not.
    /// </summary>
    bool IsHigh() => gameService.CurrentGame!.Level!.Map.Bounds is var map && .33f * map.Height < Map.WorldToCell(currentEntity!.GetLastPosition()).Y;
}
