/*
 * Extends a network node with its energy state and a call for arriving energy.
 */
namespace Halden.Combat.Energy;

public interface IEnergyConsumer : IEnergyNode
{
    bool HasEnergy { get; }
    void ConsumeEnergy();
}
