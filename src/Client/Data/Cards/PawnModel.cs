using Halden.Combat.Entities;
using Halden.Combat.Modules;

namespace Halden.Data.Cards;

/// <summary>A unit, as towers and spells send it.</summary>
public sealed class PawnModel(PawnData data) : IEntityModel
{
    public string Id { get; } = data.id;
    public float PhysicalRadius { get; } = data.physicalRadius;
    public int Capacity { get; } = data.capacity;
    public IReadOnlyCollection<IModule> Modules { get; } = data.modules;

    public bool HasModule<T>() where T : class => GetModule<T>() is not null;
    public T? GetModule<T>() where T : class => Modules.OfType<T>().FirstOrDefault();

    public IEntityModel Clone() => (IEntityModel)MemberwiseClone();

    /// <summary>It holds nothing that must be given back.</summary>
    public void Dispose() { }

    public override string ToString() => $"Pawn Model {Id}";
}
