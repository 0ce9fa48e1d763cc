using Engine;
using Halden.Combat.Entities;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Modules;

/// <summary>Gives its entity the extra attack that the server may order when a nexus is in need.</summary>
public sealed class ComebackModule : BaseModule
{
    [ZInject] readonly ComebackService comebackService = null!;
    [ZInject] readonly ModuleFactory moduleFactory = null!;

    public AttackSimpleModule? AttackSimpleModule { get; private set; }

    public override void Initialize(IEntity parent)
    {
        var definition = comebackService.GetModule("attack");
        if (definition is AttackSimpleModule) AttackSimpleModule = (AttackSimpleModule)moduleFactory.Create(definition, parent);
        else if (definition?.GetType() is { } type)
            EngineConsole.LogError($"Failed to initialize ComebackModule: Base module '{type.FullName}' not supported");
    }
}
