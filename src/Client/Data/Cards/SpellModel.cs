using System.Numerics;
using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Combat.Parts;
using Halden.Common;

namespace Halden.Data.Cards;

public sealed class SpellModel(SpellData data) : ICard
{
    public CardId Id { get; } = data.id;
    public CardTypeEnum CardType => CardTypeEnum.Spell;
    public bool Playable => true;
    public CardRarityEnum Rarity { get; } = data.rarity;
    public int RequiredMana { get; } = data.requiredMana;
    public bool HidePreviewRadius => false;
    public bool HasBuildRadius => false;
    public Vector3 PreviewOffset => Vector3.Zero;
    public Vector3 PreviewRotation => Vector3.Zero;
    public Vector3 PreviewScale => Vector3.One;
    public EntityPropertyBlock PropertyBlock { get; } = data.propertyBlock;
    public CardTag Tag { get; } = data.tag;
    public CardPreviewType CardPreviewType { get; } = data.cardPreviewType;
    public RequirementData[] Reqs { get; } = data.reqs;
    public string? VideoPath { get; } = data.videoPath;
    public string Icon { get; } = data.icon;
    public string PreviewBlueprint => Id.ToString();

    /// <summary>What the spell does, in order.</summary>
    public IReadOnlyList<Part> Parts { get; } = data.parts;

    public float GetPreviewRadius() => data.previewRadius;
    public Vector2 GetPreviewRect() => new(data.previewWidth, data.previewHeight);
    public int GetBuildSize() => 0;
    public IEnumerable<MapCell> GetBuildArea(MapCell cell) => [];
    public IEnumerable<MapCell> GetBlockArea(MapCell cell) => [];
    public IEnergyNode? GetEnergyNode() => null;

    public override string ToString() => $"Spell Model {Id}";
}
