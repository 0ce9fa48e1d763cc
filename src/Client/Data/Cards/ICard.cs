using System.Numerics;
using Engine;
using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Combat.Views;
using Halden.Common;

namespace Halden.Data.Cards;

/// <summary>A card as everybody reads it: a tower or a spell.</summary>
public interface ICard
{
    CardId Id { get; }
    CardTypeEnum CardType { get; }
    /// <summary>Whether it can be in a deck.</summary>
    bool Playable { get; }
    CardRarityEnum Rarity { get; }
    int RequiredMana { get; }
    bool HidePreviewRadius { get; }
    /// <summary>Opens ground to build on.</summary>
    bool HasBuildRadius { get; }
    Vector3 PreviewOffset { get; }
    Vector3 PreviewRotation { get; }
    Vector3 PreviewScale { get; }
    EntityPropertyBlock PropertyBlock { get; }
    CardTag Tag { get; }
    CardPreviewType CardPreviewType { get; }
    RequirementData[] Reqs { get; }
    string? VideoPath { get; }
    /// <summary>The key of its picture.</summary>
    string Icon { get; }
    /// <summary>The key of the figure that shows it: its own, or that of the unit that it sends.</summary>
    string PreviewBlueprint { get; }

    /// <summary>None for a card without a picture.</summary>
    Sprite? GetIconSync() => Icon == "" ? null : Assetry.LoadSprite(Icon);

    /// <summary>A new figure, which stands nowhere yet.</summary>
    Task<EntityBehaviour> LoadPreviewBlueprint(CancellationToken token) =>
        Assetry.LoadAssetAsync<EntityBehaviour>($"models/{PreviewBlueprint}", token);

    /// <summary>In physics cells.</summary>
    float GetPreviewRadius();
    Vector2 GetPreviewRect();
    /// <summary>Side of its footprint in map cells; 0 for a spell.</summary>
    int GetBuildSize();
    IEnumerable<MapCell> GetBuildArea(MapCell cell);
    IEnumerable<MapCell> GetBlockArea(MapCell cell);
    IEnergyNode? GetEnergyNode();
}
