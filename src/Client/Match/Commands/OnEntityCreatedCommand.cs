using Halden.Combat.Maps;
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.create.entity")]
public sealed class OnEntityCreatedCommand : IData
{
    [DataName("uid")] public EntityId entityId;
    [DataName("source_id")] public CardId sourceId;
    /// <summary>The owner.</summary>
    [DataName("sender")] public PlayerId playerId;
    /// <summary>What sends the unit or feeds the tower; for units of a spell the spell's number.</summary>
    [DataName("parent_uid")] public EntityId parentId;
    [DataName("level")] public int level;
    [DataName("entity_type")] public string entityType = "";
    /// <summary>Index of the physics cell.</summary>
    [DataName("position")] public int position;
    [DataName("payload")] public Payload? payload;

    public bool IsPawn => entityType == "pawn";
    public bool IsRandom => !CardId.IsNullOrEmpty(RandomSourceId);
    public CardId RandomSourceId => payload?.randomSourceId ?? default;
    public float ActivationDelay => payload?.activationDelay ?? 0;
    public int CurrentMana => payload?.currentMana ?? -1;
    public PhysicsCell PhysicPosition => Map.PhysicsGetPosition(position);
    public MapCell Position => Map.WorldToCell(Map.PhysicsCellToWorld2D(PhysicPosition));

    public sealed class Payload : IData
    {
        public CardId randomSourceId = new("");
        /// <summary>Seconds that a new unit stands still.</summary>
        [DataName("activation_delay")] public float activationDelay;
        /// <summary>The owner's mana; -1 when it is not told.</summary>
        [DataName("current_mana")] public int currentMana = -1;

        /// <summary>Read as a text: a server may hand back the null of the player's request, and the parser refuses null for a card.</summary>
        [DataName("random")] string? RandomCard { get => randomSourceId.Value; set => randomSourceId = new(value); }
    }
}
