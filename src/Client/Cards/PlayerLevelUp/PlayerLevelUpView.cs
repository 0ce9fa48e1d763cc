/*
 * Plays the level-up screen in a fixed order. Show resets the widgets, starts title, sound and
 * sparks, lets the badge spring up while the property rows are filled, then opens the panel with
 * those rows and last reveals the OK button. The motion itself belongs to UpgradeWindowView and
 * PlayerLevelUpAnimation, which the constructor wires to this view's texts, rows and button. A
 * press on OK is only passed on through onOk.
 */
using System.Globalization;
using Engine;
using Halden.Cards.Properties;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Services.Audio;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.PlayerLevelUp;

[Template("player_level_up")]
public sealed class PlayerLevelUpView : BaseView
{
    const int rowCount = 5;

    [ZInject] readonly AudioController audioController = null!;
    readonly RewardHighlightWidget highlight = new();
    readonly Sparks sparks = new(70);
    readonly Text levelText = Title("", 150);
    readonly KitButton okButton = new(Tone.Yellow, "general_btn_ok", 68) { Glows = true, Cut = 32 };
    readonly CardPropertyView[] propertyViews = [.. Enumerable.Range(0, rowCount).Select(_ => new CardPropertyView(CardPropertyView.BigRowHeight))];
    readonly UpgradeWindowView upgradeWindowView;
    readonly PlayerLevelUpAnimation playerLevelUpAnimation;

    /// <summary>
    /// Field initialisers run before this body, so the rows and the button exist when they are
    /// handed over. The panel holds the same row objects as propertyViews.
    /// </summary>
    public PlayerLevelUpView()
    {
        upgradeWindowView = new(new("player_levelup_title"), new([Sentence("player_levelup_text"), .. propertyViews]));
        playerLevelUpAnimation = new(okButton.Object, Level(levelText, 340));
    }

    public event Action? onOk;

    public override Button? EscapeButton => okButton;
    public override Button? EnterButton => okButton;

    /// <summary>Ends when the OK button is there.</summary>
    public async Task Show(int level, EntityProperty?[] properties, CancellationToken token)
    {
        highlight.SetColor(CardRarityEnum.Rare);
        upgradeWindowView.ReInit();
        playerLevelUpAnimation.ReInit();
        levelText.Value = level.ToString(CultureInfo.InvariantCulture);
        upgradeWindowView.DoShowTitle();
        audioController.PlaySound(AudioConstant.levelUp);
        sparks.Play();

        // Nulls and other kinds of property drop out, and Zip stops at the shorter side: 3
        // properties fill rows 0 to 2 and hide 3 and 4, while of 7 only the first 5 appear.
        var shown = propertyViews.Zip(properties.OfType<DefaultEntityProperty>(), (row, prop) => (Row: row, Prop: prop)).ToArray();
        foreach (var (slot, row) in propertyViews.Index()) row.Object.Active = slot < shown.Length;
        // Select is lazy: the rows start filling when the spread below walks it, alongside the
        // badge.
        var applying = shown.Select(pair => pair.Row.ApplyProperty(pair.Prop, level, CardPropertyShowTypeEnum.Upgraded, token));
        await Task.WhenAll([.. applying, playerLevelUpAnimation.ShowLevel(token)]);
        await upgradeWindowView.ShowProperties([.. shown.Select(pair => pair.Row)], token);
        playerLevelUpAnimation.ShowOk();
    }

    protected override Component Build()
    {
        var badge = Layers(Shine(700, Rarity.Rare.Bottom).Pin(.5f, .5f), highlight.Size(520, 520).Pin(.5f, .5f), playerLevelUpAnimation.Pin(.5f, .5f));
        var stage = Layers(
            badge.Pin(.5f, .5f, 0, 380),
            upgradeWindowView.Fill(),
            sparks.Size(600, 500).Pin(.5f, .5f, 0, 380),
            okButton.Size(700, 172).Pin(.5f, .5f, 0, -700));
        return Layers(Dusk(Hue.Home), stage.OnStage());
    }

    protected override void Created() => okButton.Clicked += () => onOk?.Invoke();
}
