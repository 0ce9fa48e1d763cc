/*
 * Presents a spell record as a card. Most members read through to the shared record, and those
 * that only make sense for towers give fixed neutral answers, such as no build area and no energy
 * node. VideoPath and Parts are copied into properties at construction, so that Clone can replace
 * them without touching the record.
 */
using System.Numerics;
using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Combat.Parts;
using Halden.Common;

namespace Halden.Data.Cards;

public sealed class SpellModel(SpellData data) : ICard
{
    public CardId Id => data.id;
    public CardTypeEnum CardType => CardTypeEnum.Spell;
    /// <summary>
    /// Spells have no flag in the data that would keep them out of decks.
    /// </summary>
    public bool Playable => true;
    public CardRarityEnum Rarity => data.rarity;
    public int RequiredMana => data.requiredMana;
    public bool HidePreviewRadius => false;
    public bool HasBuildRadius => false;
    public Vector3 PreviewOffset => Vector3.Zero;
    public Vector3 PreviewRotation => Vector3.Zero;
    public Vector3 PreviewScale => Vector3.One;
    public EntityPropertyBlock PropertyBlock => data.propertyBlock;
    public CardTag Tag => data.tag;
    public CardPreviewType CardPreviewType => data.cardPreviewType;
    public RequirementData[] Reqs => data.reqs;
    public string? VideoPath { get; private init; } = data.videoPath;
    public string Icon => data.icon;
    /// <summary>
    /// Uses the spell's own id, so a figure has to exist under that name.
    /// </summary>
    public string PreviewBlueprint => Id.ToString();

    /// <summary>What the spell does, in order.</summary>
    public IReadOnlyList<Part> Parts { get; private init; } = data.parts;

    public float GetPreviewRadius() => data.previewRadius;
    public Vector2 GetPreviewRect() => new(data.previewWidth, data.previewHeight);
    public int GetBuildSize() => 0;
    public IEnumerable<MapCell> GetBuildArea(MapCell cell) => [];
    public IEnumerable<MapCell> GetBlockArea(MapCell cell) => [];
    public IEnergyNode? GetEnergyNode() => null;

    /// <summary>With parts of its own, and without the video.</summary>
    public SpellModel Clone() => new(data) { VideoPath = null, Parts = [.. Parts.Select(part => (Part)part.Clone())] };

    public override string ToString() => $"Spell Model {Id}";
}
