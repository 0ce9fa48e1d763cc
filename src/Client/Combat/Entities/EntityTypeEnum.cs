/*
 * Kinds of entity as single bits, so that one value can combine several.
 */
namespace Halden.Combat.Entities;

[Flags]
public enum EntityTypeEnum
{
    Unknown = 0,
    Pawn = 1,
    Tower = 2,
    Nexus = 4,
    EnergyProvider = 8,
    EnergyConsumer = 16,
    Derelict = 32,
    Fort = 64,
    Victim = 128,
    Spell = 256,
    Obstacle = 512,
    WaveSpawner = 1024
}
