using Engine;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.App;

/// <summary>Switches between the scenes "empty", "mainmenu" and "game" and tells everybody.</summary>
public sealed class SceneController : IInitializable, IDisposable, IDefaultBindGlobal
{
    const string menu = "mainmenu", map = "PvELevelMap";
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly Scenes scenes = null!;

    public void Initialize() => eventDispatcher.Subscribe<OnSceneChange>(OnSceneChange);
    public void Dispose() => eventDispatcher.Unsubscribe<OnSceneChange>(OnSceneChange);

    /// <param name="silent">No event tells that the new scene is ready. That the change begins is always told.</param>
    public async Task ChangeScene(string sceneName, bool silent)
    {
        eventDispatcher.Trigger(new OnSceneChange(sceneName, OnlyEvent: true));
        EngineConsole.Log($"Load scene ({sceneName})...");
        await Wait.NextFrame();
        scenes.Replace(sceneName);
        if (sceneName == menu)
        {
            await Wait.NextFrame();
            scenes.Add(map);
        }
        EngineConsole.Log($"Scene loaded ({sceneName})");
        if (!silent) eventDispatcher.Trigger(new OnSceneChanged(sceneName));
    }

    void OnSceneChange(OnSceneChange request)
    {
        if (!request.OnlyEvent) ChangeScene(request.SceneName, silent: false).Forget();
    }
}
