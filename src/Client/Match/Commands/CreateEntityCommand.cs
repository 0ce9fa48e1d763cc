using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>What the requests for a tower of either side share.</summary>
public abstract class BuildTowerCommand : IData
{
    /// <summary>Index of the lowest map cell of the footprint.</summary>
    [DataName("position")] public int position;
    [DataName("source_id")] public CardId sourceId;
    /// <summary>What shall feed the tower; 0 for none.</summary>
    [DataName("parent_uid")] public EntityId parentId;
    [DataName("type")] public string? type;
}

[CommandData(BackEnum.Lobby, "xserver.create_entity")]
public sealed class CreateEntityCommand : BuildTowerCommand
{
    [DataName("payload")] public Payload? payload;

    public sealed class Payload : IData
    {
        /// <summary>The id of the played card if it is one that becomes a random tower.</summary>
        [DataName("random")] public string? random;
        /// <summary>What the card costs; 0 when it is free.</summary>
        [DataName("delta")] public int delta;
        [DataName("current_mana")] public int currentMana;
        [DataName("use_bonus_card")] public bool useBonusCard;
    }
}

/// <summary>A tower for the opponent of a training, who has no bonus cards.</summary>
[CommandData(BackEnum.Lobby, "xserver.training_create_enemy_entity")]
public sealed class CreateEnemyEntityCommand : BuildTowerCommand
{
    [DataName("payload")] public Payload? payload;

    public sealed class Payload : IData
    {
        [DataName("random")] public string? random;
        [DataName("delta")] public int delta;
        [DataName("current_mana")] public int currentMana;
    }
}
