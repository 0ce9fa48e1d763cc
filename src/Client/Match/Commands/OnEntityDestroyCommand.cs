/*
 * Reports that an entity is destroyed. The payload is optional: without it NoEnergy is false and
 * Source is the default id, so readers need no null check of their own.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.destroy.entity")]
public sealed class OnEntityDestroyCommand : IData
{
    [DataName("sender")] public PlayerId sender;
    [DataName("uid")] public EntityId entityId;
    [DataName("payload")] public Payload? payload;

    public bool NoEnergy => payload?.noEnergy ?? false;
    public EntityId Source => payload?.destroyer ?? default;

    public sealed class Payload : IData
    {
        [DataName("no_energy")] public bool noEnergy;
        [DataName("source_uid")] public EntityId destroyer;
    }
}
