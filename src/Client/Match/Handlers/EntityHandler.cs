using Engine;
using Halden.Combat.Registry;
using Quillfen.Stratum.Data;

namespace Halden.Match.Handlers;

/// <summary>Hears a command about entities that are there already.</summary>
public abstract class EntityHandler<T> : BaseHandler<T> where T : class, IData
{
    [ZInject] protected readonly EntityService entityService = null!;
}
