/*
 * Checks how SceneController puts a scope of singletons for the battle over the lasting ones and
 * takes it away when the next scene begins, even if the battle was still loading.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Quillfen.Stratum.Events;

namespace Tests;

public class SceneControllerTests
{
    [Fact]
    public void A_battle_has_its_own_singletons_until_the_next_scene_begins()
    {
        using var game = new HeadlessGame();
        var events = TheGame.GetClass<EventDispatcher>();
        var log = new List<string>();
        events.Subscribe<OnSceneChange>(change => log.Add($"{change.SceneName} {change.OnlyEvent} {TheGame.gameContainer != null}"));
        events.Subscribe<OnSceneChanged>(change => log.Add(change.SceneName));
        var dictionaries = TheGame.GetClass<GameDictionaryFactory>();

        events.Trigger(new OnSceneChange("game"));
        game.Run(.1);
        Assert.NotSame(dictionaries, TheGame.GetClass<GameDictionaryFactory>());
        Assert.Same(events, TheGame.GetClass<EventDispatcher>());
        TheGame.GetClass<SceneController>().ChangeScene("mainmenu", silent: true).Forget();
        Assert.Same(dictionaries, TheGame.GetClass<GameDictionaryFactory>());
        game.Run(.2);
        // The trigger causes a second OnSceneChange with OnlyEvent set, which is heard before the
        // outer one. On leaving, the battle's scope is still there during the event, and silent
        // keeps OnSceneChanged from being raised.
        Assert.Equal(["game True False", "game False False", "game", "mainmenu True True"], log);
    }

    [Fact]
    public void A_battle_whose_loading_is_overtaken_leaves_no_scope_behind()
    {
        using var game = new HeadlessGame();
        var scenes = TheGame.GetClass<SceneController>();
        scenes.ChangeScene("game", silent: true).Forget();
        game.Await(scenes.ChangeScene("empty", silent: true));
        Assert.Same(scenes, TheGame.GetClass<SceneController>());
    }
}
