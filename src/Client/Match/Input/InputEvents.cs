using System.Numerics;
using Engine;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Cards;

namespace Halden.Match.Input;

/// <summary>A card of the hand was dropped on the battlefield.</summary>
/// <param name="ScreenPos">In pixels of the window.</param>
/// <param name="CallBack">Hears whether it was played.</param>
public sealed record OnTryBuildTowerFromHand(Vector2 ScreenPos, Action<bool>? CallBack = null);

/// <summary>Somebody wants to play a card at a point of the ground.</summary>
/// <param name="CallBack">Hears whether it was played.</param>
public sealed record OnTryBuildTower(
    CardId CardId, PlayerId PlayerId, Vector2 WorldPos,
    bool IsFree = false, bool IsBonusCard = false, Action<bool>? CallBack = null)
{
    public OnTryBuildTower(CardId cardId, PlayerId playerId, MapCell cell, bool isFree = false, bool isBonusCard = false, Action<bool>? callBack = null)
        : this(cardId, playerId, Map.CellToWorld2D(cell), isFree, isBonusCard, callBack) { }
}

/// <summary>The selected card is dragged by a pointer that went down on the battlefield. Its view in the hand takes it as its own drag.</summary>
public sealed record OnCardDnD(ICard Card, Pointer EventData, OnCardDnD.StateEnum State)
{
    public enum StateEnum { Begin, Drag, End }
}

/// <summary>While a card is dragged the camera stands still.</summary>
public sealed record OnLockCameraMove(bool IsLocked);
