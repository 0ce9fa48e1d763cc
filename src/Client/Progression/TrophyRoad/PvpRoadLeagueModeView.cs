/*
 * Shows the icon and name of one unlocked mode. ApplyMode gets both from the rewards controller by
 * treating the item as a list of one, and keeps the name's key rather than its text, so that
 * ShowName can translate it again whenever the view is enabled.
 */
using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.TrophyRoad;

/// <summary>A part of the game that a league opens.</summary>
[Template("league_mode")]
public sealed class PvpRoadLeagueModeView : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    readonly Image icon = new() { CatchesTaps = false };
    readonly Text label = Small("", Colors.Cream);
    string nameKey = "";

    public async Task ApplyMode(ItemData item, CancellationToken cancellationToken)
    {
        nameKey = rewardsController.GetDefaultNameKeyByRewards([item]);
        // Comes before the picture is awaited, so the name does not wait for it.
        ShowName();
        string picture = rewardsController.GetDefaultIconByRewards([item], RewardIconTypeEnum.Mini)!;
        icon.Sprite = await Assetry.LoadAssetAsync<Sprite>(picture, this.GetTokenWithDestroy(cancellationToken));
    }

    protected override Component Build() => UnlockSection.Captioned(icon, label);

    /// <summary>The road is kept while it is closed, and the language may have changed since.</summary>
    protected override void Enabled() => ShowName();

    /// <summary>
    /// The view can be enabled before ApplyMode has given it a key; the label then stays blank and
    /// no lookup is made.
    /// </summary>
    void ShowName() => label.Value = nameKey == "" ? "" : localizationService.LocalizedOrKey(nameKey);
}
