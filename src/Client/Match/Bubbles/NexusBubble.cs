using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>Over a nexus: whose it is, his rating, and whether the opponent has lost the connection.</summary>
public sealed class NexusBubble(SideTone side, bool isPlayer) : EntityBubble(side, HealthBar.Nexus())
{
    const float disconnectFadingAlpha = .5f;
    /// <summary>Below the nexus, when the upper edge of the map is near.</summary>
    static readonly Vector2 invertOffset = new(0, -150);
    /// <summary>At the foot of the player's own: attackers crowd before it, and their bars would lie on his.</summary>
    static readonly Vector2 ownOffset = new(0, -106);

    readonly Text nickNameLabel = Outlined("", 28), ratingLabel = Outlined("", 26);
    readonly Component disconnectContainer = Layers(Icon("disconnected", 68).Pin(.5f, .5f)).On(Strip(.85f, 24)).Size(104, 104);
    readonly Group disconnectFadingElements = new();
    Component ratingContainer = null!;

    IEntity? currentEntity;

    public override void SetEntity(IEntity entity)
    {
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
            bool isAway = !isPlayer && game.OpponentDisconnected;
            disconnectContainer.Object.Active = isAway;
            disconnectFadingElements.Alpha = isAway ? disconnectFadingAlpha : 1;
        }
        base.UpdateView();
    }

    protected override Component Build()
    {
        ratingContainer = Row(5, Icon("trophy", 28), ratingLabel);
        var names = disconnectFadingElements.With(Row(12, nickNameLabel, ratingContainer).Width(270).Pin(.5f, .5f));
        return base.Build().With(names.Pin(.5f, .5f, 0, 50), disconnectContainer.Pin(.5f, .5f, 0, -80));
    }

    protected override Vector2 GetOffset() => gameService.GameMode == GameModeEnum.PvE && IsHigh() ? invertOffset : isPlayer ? ownOffset : base.GetOffset();

    bool IsHigh() => gameService.CurrentGame!.Level!.Map.Bounds is var map && .33f * map.Height < Map.WorldToCell(currentEntity!.GetLastPosition()).Y;
}
