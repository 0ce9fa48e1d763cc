/*
 * Loads the named attack definitions in LoadService and hands them out by name. Until that has
 * finished the dictionary is empty, so GetModule logs an error and returns null.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Modules;

/// <summary>The attacks with which a nexus answers its losses.</summary>
public sealed class ComebackService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    Dictionary<string, ComebackModuleData> modules = [];

    public async Task LoadService(CancellationToken token) =>
        modules = (await gameDictionaryFactory.SpawnAsync<ComebackData>("comeback", token)).Data.Modules;

    public IModule? GetModule(string name)
    {
        // A known name can still give null, without a log entry, if its ModuleDef is null.
        if (modules.TryGetValue(name, out var module)) return module.ModuleDef;
        EngineConsole.LogError($"[ComebackService::GetModule] Module {name} not found");
        return null;
    }
}
