using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Data.Cards;

namespace Halden.Match.Bubbles;

/// <summary>What hangs over the field and follows it: health, levels, short popups. Nothing is shown yet.</summary>
public sealed class BubbleFactory
{
    public Task Create(IEntity entity) => Task.CompletedTask;
    public Task CreateDelerict(IEntity entity) => Task.CompletedTask;
    public Task CreateCardPreviewText(ICard card, SceneObject parent, Func<bool> isValidCell) => Task.CompletedTask;
    public Task CreateResourceChangeEffect(IEntity? parent, Vector3 pos, int value, ChangeResourceEnum resource) => Task.CompletedTask;
}
