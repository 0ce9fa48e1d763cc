using Engine;
using Halden.Data;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Results;

[Template("leave_game")]
public sealed class GameResultsView : BaseView
{
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Text resultLabel = Display(""), playerRatingLabel = Heading("", 72);
    readonly Key leaveGameButton = new(Tone.Yellow, "general_btn_continue", 60);

    public event Action? onLeaveGame;

    public override Button? EnterButton => leaveGameButton;

    public void ApplyGameResult(GameResultEnum result, int ratingDelta)
    {
        resultLabel.Value = localizationService.LocalizedOrKey(result switch
        {
            GameResultEnum.Win => "results_winner",
            GameResultEnum.Lose => "results_looser",
            _ => "results_draw",
        });
        playerRatingLabel.Value = ratingDelta.ToString("+0;-#");
    }

    protected override Component Build() =>
        Layers(Column(60, resultLabel, playerRatingLabel).Width(1000).Pin(.5f, .6f), leaveGameButton.Size(640, 172).Pin(.5f, .12f)).OnStage().On(Dark());

    protected override void Created() => leaveGameButton.Clicked += () => onLeaveGame?.Invoke();
}
