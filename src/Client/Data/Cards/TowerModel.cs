using System.Numerics;
using Halden.App;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Common;

namespace Halden.Data.Cards;

/// <summary>A tower card, and the definition of its towers on the battlefield.</summary>
public sealed class TowerModel(CardData data) : ICard, IEntityModel
{
    public CardId Id { get; } = data.id;
    string IGameDef.Id => Id.ToString();
    public CardTypeEnum CardType => CardTypeEnum.Tower;
    public bool Playable { get; } = !data.notPlayable;
    public CardRarityEnum Rarity { get; } = data.rarity;
    public int RequiredMana { get; } = data.requiredMana;
    public bool HidePreviewRadius { get; } = data.hideAttackRadius;
    public bool HasBuildRadius => HasModule<IBuildArea>();
    public Vector3 PreviewOffset { get; } = data.previewOffset;
    public Vector3 PreviewRotation { get; } = data.previewRotation;
    public Vector3 PreviewScale { get; } = data.previewScale;
    public EntityPropertyBlock PropertyBlock { get; } = data.propertyBlock;
    public CardTag Tag { get; } = data.tag;
    public CardPreviewType CardPreviewType => CardPreviewType.Circle;
    public RequirementData[] Reqs { get; } = data.reqs;
    public string? VideoPath { get; } = data.video;
    public string Icon { get; } = data.icon;
    public string PreviewBlueprint => GetModule<ISpawner>()?.PawnId ?? Id.ToString();

    public float PhysicalRadius { get; } = data.physicalRadius;
    public EntityTypeEnum AdditionalType { get; } = data.additionalType;
    /// <summary>The movements that its buildings block.</summary>
    public MoveTypeEnum BlockTypes { get; } = data.blockTypes;
    public int Size { get; } = Math.Clamp(data.size, 1, 100);
    public IReadOnlyCollection<IModule> Modules { get; } = data.modules;

    public bool HasModule<T>() where T : class => GetModule<T>() is not null;
    public T? GetModule<T>() where T : class => Modules.OfType<T>().FirstOrDefault();

    public float GetPreviewRadius() => GetModule<IAttacker>()?.AttackRadius ?? 0;
    public Vector2 GetPreviewRect() => Vector2.Zero;
    public int GetBuildSize() => Size;
    public IEnumerable<MapCell> GetBuildArea(MapCell cell) => GetModule<IBuildArea>()?.GetBuildArea(cell) ?? [];
    public IEnumerable<MapCell> GetBlockArea(MapCell cell) => GetModule<IBuildArea>()?.GetBlockArea(cell) ?? [];
    public IEnergyNode? GetEnergyNode() => GetModule<IEnergyNode>();

    public IEntityModel Clone() => (IEntityModel)MemberwiseClone();

    /// <summary>It holds nothing that must be given back.</summary>
    public void Dispose() { }

    public override string ToString() => $"Tower Model {Id}";
}
