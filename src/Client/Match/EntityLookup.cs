using Halden.Combat.Entities;
using Halden.Combat.Registry;
using Halden.Common;
using Quillfen.Stratum.Logging;

namespace Halden.Match;

/// <summary>Finds the entities that the server's commands name. One that the client does not know is logged.</summary>
static class EntityLookup
{
    public static IEntity? Find(this EntityService entities, EntityId id, string what = "Entity")
    {
        var entity = entities.GetEntity(id);
        if (entity == null) EngineConsole.LogError($"{what} {id} not found");
        return entity;
    }

    /// <param name="kind">What the log calls an entity with this module.</param>
    public static T? GetModule<T>(this IEntity entity, string kind, string what = "Entity") where T : class
    {
        var module = entity.GetModuleComponent<T>();
        if (module == null) EngineConsole.LogError($"{what} {entity.EntityId} isn't {kind}");
        return module;
    }

    /// <summary>As <see cref="GetModule"/>, but the log also names the entity's card.</summary>
    public static T? GetCardModule<T>(this IEntity entity, string kind, string what = "Entity") where T : class
    {
        var module = entity.GetModuleComponent<T>();
        if (module == null) EngineConsole.LogError($"{what} {entity.EntityId} {entity.SourceId} isn't {kind}");
        return module;
    }
}
