/*
 * Pictures the developer's tools: the training match, its list of saved boards, and the device
 * chooser. Boards builds on Preparation, which sets up a match without a server and returns once
 * the training view is there.
 */
using Engine;
using Halden;
using Halden.App;
using Halden.Common;
using Halden.Data;
using Halden.Developer;
using Halden.Match;
using Halden.Match.Training;

namespace Gallery.Tools;

static class TrainingExhibits
{
    [Exhibit("training", typeof(TrainingView), After = 3)]
    static async Task Preparation(Scenes scenes, GameService match, Screen screen)
    {
        PlayerId player = 1001;
        // Mode and game info must be set before GameInstaller joins the scene, since it starts
        // from them.
        match.SetGameMode(GameModeEnum.Training);
        match.SetGameInfo(new() { PlayerId = player, PlayerIds = [player, Constants.enemy, Constants.noPlayer], MapId = "brook" });
        scenes.Replace("sheet").Add(new GameInstaller());
        await Wait.Until(() => screen.Object.GetBelow<TrainingView>().Any());
    }

    [Exhibit("training_boards", After = 3)]
    static async Task Boards(Scenes scenes, GameService match, Screen screen)
    {
        await Preparation(scenes, match, screen);
        var view = screen.Object.GetBelow<TrainingView>().Single();
        view.ApplyStates([new() { name = "Archers against ducks", mapId = "brook" }], 0);
        // Single throws unless exactly one such button exists, which fits the one state applied
        // above.
        view.Object.GetBelow<Button>().Single(button => button.Object.Name == "stateButton").Click();
    }

    [Exhibit("device_chooser")]
    static Component DeviceChooser(GameSettings settings, Scope scope)
    {
        settings.debugPoolDeviceId = ["bench-phone", "bench-tablet"];
        var view = Assetry.InstantiateSync<DebugDeviceChooseView>(DebugDeviceChooseView.Key, null, scope);
        // The choice is left running for as long as the view lives, so that the view can be
        // returned at once.
        view.ChooseDeviceId(view.Object.Life).Forget();
        return view;
    }
}
