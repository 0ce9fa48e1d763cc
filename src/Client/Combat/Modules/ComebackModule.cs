namespace Halden.Combat.Modules;

/// <summary>Gives its entity the extra attack that the server may order when a nexus is in need.</summary>
public sealed class ComebackModule : BaseModule
{
    public AttackSimpleModule? AttackSimpleModule { get; private set; }
}
