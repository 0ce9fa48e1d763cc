/*
 * Shows the player's level with a bar of the experience gathered towards the next one, redrawn on
 * user updates while enabled.
 */
using Engine;
using Halden.Data.Profile;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.TopBar;

/// <summary>The player's level and the way to the next one.</summary>
public sealed class LevelWidget : Widget
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserController userController = null!;
    readonly Text levelLabel = Label("", 40);
    readonly Bar progressBar = new(50, Filling.Ready, .52f);

    protected override Component Build() => Layers(progressBar.Size(192, 50).Pin(0, .5f, 164, 0), Level(levelLabel).Pin(0, .5f, 45, 0)).Size(262, 92);

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnUserUpdated>(UpdateView);
        // Updates raised while the widget was disabled were missed, so it catches up at once.
        UpdateView();
    }

    protected override void Disabled() => eventDispatcher.Unsubscribe<OnUserUpdated>(UpdateView);

    void UpdateView()
    {
        // Before the first profile there is no level.
        if (userController.Level < 0) return;
        bool isMax = userController.IsMaxLevel();
        // The total is turned into the part earned within the present level. With 30 of 120 the
        // bar stands at .25 and reads "30/120".
        int exp = userController.GetUserExpByTotal(userController.GetUserTotalExp()), needed = userController.GetUserReqExp();
        levelLabel.Value = $"{userController.Level}";
        // At the highest level, or when nothing is needed, the bar is full; this also keeps the
        // division from a zero. The cast prevents an integer division, which would give 0 for
        // 30/120.
        progressBar.Value = isMax || needed <= 0 ? 1 : (float)exp / needed;
        progressBar.Text = isMax ? localizationService.LocalizedOrKey("player_max_level") : $"{exp}/{needed}";
    }
}
