namespace Halden.Combat.Modules;

public interface IVictim
{
    float Health { get; set; }
    float MaxHealth { get; }
    int Priority { get; }
}
