using Halden.Combat.Entities;
using Halden.Combat.Modules;

namespace Halden.Data.Cards;

/// <summary>A unit, as towers and spells send it.</summary>
public sealed class PawnModel(PawnData data) : IEntityModel
{
    public string Id => data.id;
    public float PhysicalRadius => data.physicalRadius;
    public int Capacity => data.capacity;
    public IReadOnlyCollection<IModule> Modules => data.modules;

    public bool HasModule<T>() where T : class => GetModule<T>() is not null;
    public T? GetModule<T>() where T : class => Modules.OfType<T>().FirstOrDefault();

    /// <summary>It shares the list of modules.</summary>
    public IEntityModel Clone() => new PawnModel(data);

    /// <summary>A definition holds nothing that has to be released.</summary>
    public void Dispose() { }

    public override string ToString() => $"Pawn Model {Id}";
}
