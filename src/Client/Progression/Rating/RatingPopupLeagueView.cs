/*
 * Fills and draws one entry of the league dropdown: an icon, a localized name and a plate that
 * shows only while the entry is selected. The factory calls ApplyLeague after creating it, the
 * popup calls SetSelected at each opening, and a tap raises onLeagueClick with the stored id.
 */
using Engine;
using Halden.Progression.Leagues;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.Rating;

/// <summary>A league to choose.</summary>
[Template("rating_popup_league")]
public sealed class RatingPopupLeagueView : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Image icon = new() { CatchesTaps = false }, selectElement = new(RowPlate(isOwn: true));
    readonly Text label = Label("", 32);

    public event Action<string>? onLeagueClick;

    public string LeagueId { get; private set; } = "";

    public async Task ApplyLeague(LeagueModel model, CancellationToken token)
    {
        // Id and name are set before the await, so the entry is already readable while its icon
        // loads.
        LeagueId = model.Id;
        Object.Name = $"league_{model.Id}";
        label.Value = localizationService.LocalizedOrKey(model.Name);
        icon.Sprite = await Assetry.LoadAssetAsync<Sprite>(model.Icon, token);
    }

    public void SetSelected(bool isSelected)
    {
        label.Color = isSelected ? Colors.Cream : Colors.Sentence;
        icon.Alpha = isSelected ? 1 : .8f;
        selectElement.Object.Active = isSelected;
    }

    protected override Component Build()
    {
        label.Align = 0;
        return Row(14, selectElement.Fill(), icon.Size(68, 68), label.Grow()).Pad(16, 0, 12, 0).On(RowPlate()).Size(440, 96);
    }

    protected override void Created() => Object.Add(new DefaultButton()).Clicked += () => onLeagueClick?.Invoke(LeagueId);
}
