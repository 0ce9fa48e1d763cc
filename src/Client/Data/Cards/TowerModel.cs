/*
 * Presents a tower record both as a card and as an entity definition. Plain values read through to
 * the shared record, while abilities such as attack, spawning, build area and energy come from
 * searching the modules by interface. A tower without the matching module gets a neutral answer:
 * 0, an empty sequence or null.
 */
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
    public CardId Id => data.id;
    /// <summary>
    /// Explicit because ICard already has an Id of type CardId, and this interface wants text.
    /// </summary>
    string IGameDef.Id => Id.ToString();
    public CardTypeEnum CardType => CardTypeEnum.Tower;
    public bool Playable => !data.notPlayable;
    public CardRarityEnum Rarity => data.rarity;
    public int RequiredMana => data.requiredMana;
    public bool HidePreviewRadius => data.hideAttackRadius;
    public bool HasBuildRadius => HasModule<IBuildArea>();
    public Vector3 PreviewOffset => data.previewOffset;
    public Vector3 PreviewRotation => data.previewRotation;
    public Vector3 PreviewScale => data.previewScale;
    public EntityPropertyBlock PropertyBlock => data.propertyBlock;
    public CardTag Tag => data.tag;
    public CardPreviewType CardPreviewType => CardPreviewType.Circle;
    public RequirementData[] Reqs => data.reqs;
    public string? VideoPath { get; private init; } = data.video;
    public string Icon => data.icon;
    /// <summary>
    /// A tower that sends units shows the unit: with a spawner whose PawnId is "x", the figure is
    /// "x", otherwise the tower's own id.
    /// </summary>
    public string PreviewBlueprint => GetModule<ISpawner>()?.PawnId ?? Id.ToString();

    public float PhysicalRadius => data.physicalRadius;
    public EntityTypeEnum AdditionalType => data.additionalType;
    /// <summary>The movements that its buildings block.</summary>
    public MoveTypeEnum BlockTypes => data.blockTypes;
    /// <summary>
    /// Computed once at construction: 0 becomes 1 and 250 becomes 100.
    /// </summary>
    public int Size { get; } = Math.Clamp(data.size, 1, 100);
    public IReadOnlyCollection<IModule> Modules { get; private init; } = data.modules;

    public bool HasModule<T>() where T : class => GetModule<T>() is not null;
    /// <summary>
    /// The first match in list order wins, so the order in the data matters when two modules share
    /// an interface.
    /// </summary>
    public T? GetModule<T>() where T : class => Modules.OfType<T>().FirstOrDefault();

    public float GetPreviewRadius() => GetModule<IAttacker>()?.AttackRadius ?? 0;
    /// <summary>
    /// Towers always preview as a circle, so there is no rectangle.
    /// </summary>
    public Vector2 GetPreviewRect() => Vector2.Zero;
    public int GetBuildSize() => Size;
    public IEnumerable<MapCell> GetBuildArea(MapCell cell) => GetModule<IBuildArea>()?.GetBuildArea(cell) ?? [];
    public IEnumerable<MapCell> GetBlockArea(MapCell cell) => GetModule<IBuildArea>()?.GetBlockArea(cell) ?? [];
    public IEnergyNode? GetEnergyNode() => GetModule<IEnergyNode>();

    /// <summary>With a list of its own that holds the same modules, and without the video.</summary>
    public IEntityModel Clone() => new TowerModel(data) { VideoPath = null, Modules = [.. Modules] };

    /// <summary>A definition holds nothing that has to be released.</summary>
    public void Dispose() { }

    public override string ToString() => $"Tower Model {Id}";
}
