/*
 * Shows widgets that need game data, on one sheet, and an icon that flies to the top bar. Shared
 * first composes the sheet from empty widgets and fills them afterwards from the card, biome and
 * user services in one posted callback. Fly opens the main window and raises an event for it.
 * Price wraps a single item as a price button.
 */
using Engine;
using Halden.Combat.Biomes;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Profile;
using Halden.Guilds;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Halden.Ui.Tooltips;
using Halden.Ui.TopBar;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Ui;

/// <summary>What windows of all features share.</summary>
static class Widgets
{
    [Exhibit("shared_widgets")]
    static Component Shared(UserController user, CardService cards, BiomeService biomes, DefaultTooltipPool tooltips)
    {
        // The widgets that are filled later are kept in variables, since the callback below has to
        // reach the same objects that stand on the sheet.
        var explained = Chip("role_attack", "Attacker", 56);
        var card = new BaseCardView(150);
        var biome = new BaseBiomeView();
        PlayerListItemView first = new(), fourth = new();
        var glow = new RewardHighlightWidget();
        var sheet = Column(40,
            new PageBackground(Hue.Home).Fill(),
            Row(20,
                Price(new(CurrencyTypeEnum.Soft, 150)), Price(new(CurrencyTypeEnum.Hard, 5000)), Price(new(CurrencyTypeEnum.CasinoToken, 500)),
                Price(new(RewardTypeEnum.Free, 1)), Price(new(CurrencyTypeEnum.Hard, 20), .2f)).Height(92),
            Row(40,
                card,
                Layers(glow.Size(220, 220).Pin(.5f, .5f), Icon("hard", 120).Pin(.5f, .5f)).Size(220, 220),
                biome,
                new TimerView().Height(60)).Height(240),
            first, fourth,
            Row(0, explained)).Pad(40);
        // Runs after this method has returned the sheet. The tooltip is placed by the rectangle of
        // the chip, which has no place on a page before that.
        Loop.Current.Post(_ =>
        {
            // The card and the biome load on their own: Forget lets them go on without being
            // awaited, so the sheet does not wait for their pictures.
            card.ApplyCard(cards.GetCardSync(new("archer"))!, default).Forget();
            glow.SetColor(CurrencyTypeEnum.Hard);
            biome.ApplyBiome(biomes.GetActiveBiome(), default).Forget();
            // The sample name begins with a markup tag, so the row shows how such a name is drawn.
            // The fourth row uses the player's own profile instead.
            first.ApplyUser(1, new(new(7), "<b>Oswin", "", 3, 2140, [], [], "", []), GuildMemberTypeEnum.Admin);
            fourth.ApplyUser(4, user.GetSelfProfileModel(), GuildMemberTypeEnum.None);
            tooltips.Spawn(explained.Rect, "Strikes everything in range. Needs energy from a relay nearby.", null, "Attacker", new VectorIcon("role_attack"));
        }, null);
        return sheet;
    }

    [Exhibit("reward_flies", After = 1.6)]
    static async Task Fly(MainPresenter main, EventDispatcher events)
    {
        // The top bar belongs to the main window, so the event is raised only once that window is
        // up; earlier there would be no bar for the icon to fly to.
        await main.LoadAndShowWindow(default);
        events.Trigger(new OnTopBarFloatIcon(CurrencyTypeEnum.Soft, new(0, -1), 150));
    }

    /// <summary>
    /// Each button gets a list of one item and counts as not yet purchased. The discount is a
    /// share: .2f stands for 20 percent, and the default 0 for none.
    /// </summary>
    static PriceButtonWidget Price(ItemData item, float discount = 0)
    {
        var button = new PriceButtonWidget().Grow();
        button.SetPrice(new PriceModel([item], isPurchased: false, discount));
        return button;
    }
}
