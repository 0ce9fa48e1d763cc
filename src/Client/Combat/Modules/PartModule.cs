using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Parts;
using Halden.Combat.Registry;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>A module that lets its entity do something, to others or to itself. It ends with the battle, not with the entity.</summary>
public abstract class PartModule : BaseModule
{
    [ZInject] protected readonly EntityService entityService = null!;
    [ZInject] readonly PartActivatorFactory partActivatorFactory = null!;

    PartActivator? activator;

    /// <summary>Parts that the data may leave out.</summary>
    protected static List<Part> ParseOptional(DataParser parser, JToken token, string key) =>
        token[key] == null ? [] : parser.ParseListWithType<Part>(token, key);

    /// <summary>Without anybody waiting for it.</summary>
    protected void Run(IReadOnlyList<Part> parts, IEntity target) => DoParts(parts, target, default, entityService.Life).Forget();

    /// <summary>False when it was broken off.</summary>
    protected LightTask<bool> DoParts(IReadOnlyList<Part> parts, IEntity target, Vector3 muzzleDelta, CancellationToken token)
    {
        if (parts.Count == 0) return true;
        activator ??= partActivatorFactory.Create(GetType().Name, Parent.EntityId);
        return activator.DoParts(Parent, target, parts, muzzleDelta, token);
    }
}
