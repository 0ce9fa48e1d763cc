/*
 * Checks what the card popup shows: whether its texts can be read, what its chip and tooltip say,
 * how a property row displays its value and how rows are shared out among columns. The first test
 * walks through all cards, levels and pages of a Collector's game and passes each text to
 * IsReadable. The later ones go down to a single view or, for the columns, to a plain function
 * that needs no game.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Halden.Cards.CardPopup;
using Halden.Cards.Properties;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Localization;
using Halden.Services.Previews;
using Halden.Ui.Kit;
using Halden.Ui.Tooltips;
using Quillfen.Stratum.Data;

namespace Tests;

public sealed partial class CardPopupTests
{
    [Theory]
    [InlineData("en_US", 2400, 1080)]
    [InlineData("ru_RU", 400, 960)]
    public void Every_page_of_every_card_can_be_read(string locale, int width, int height)
    {
        using var player = new Collector(bestRating: 3000);
        var game = player.Game;
        var popup = player.Get<CardPopupPresenter>();
        game.Await(player.Get<LocalizationService>().SetLocale(locale, default));
        game.App.Screen.Resize(width, height);
        // Faults are gathered and asserted at the end, so that one run names all the unreadable
        // texts and not just the first.
        List<string> faults = [];

        foreach (var card in player.Get<CardService>().GetCards())
        {
            player.Get<UserCardsController>().AddCardExp(card.Id, 100);
            foreach (bool isLastLevel in (bool[])[false, true])
            {
                game.Await(popup.LoadAndShowWindow(card, interactable: !isLastLevel, isLastLevel, default));
                game.Run();
                var view = game.See("CardPopupView");
                var pages = view.GetBelow<CardPages>().Single();
                int rows = 0;
                for (int page = 0; page < pages.GetTotalPages(); page++)
                {
                    pages.ChangePage(page);
                    // The corners and sizes are read straight after the page change with no frame
                    // in between, so the layout has to be run by hand.
                    view.Rect.LayoutNow();
                    rows += view.GetBelow<CardPropertyView>().Count() + view.GetBelow<CardTitlePropertyView>().Count();
                    faults.AddRange(view.GetBelow<Text>().Where(text => !IsReadable(text, game)).Select(text => $"{card.Id}: {text.Value}"));
                }
                // Titles count as rows too. Summed over the pages, the rows must match the
                // properties, which shows up one that was dropped or repeated at a page break.
                Assert.Equal(card.PropertyBlock.properties.Length, rows);
                Assert.NotNull(player.Get<PreviewController>().PickPreviewSceneObject());
                popup.CloseWindow();
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults.Distinct()));
        Assert.Null(player.Get<PreviewController>().PickPreviewSceneObject());
    }

    /// <summary>
    /// Whether the text holds no raw key, placeholder or gain of nothing, lies in the window and has
    /// hardly shrunk to fit its place.
    /// </summary>
    static bool IsReadable(Text text, HeadlessGame game)
    {
        var screen = game.App.Screen;
        Vector2 low = screen.ToPixels(text.Rect.Corner(0)), high = screen.ToPixels(text.Rect.Corner(2));
        bool isInside = low.X >= 0 && low.Y >= 0 && high.X <= screen.Pixels.X && high.Y <= screen.Pixels.Y;
        // Wrapped text is judged by its height with one unit to spare, other text by its width,
        // which may be up to a quarter too large: 120 in a place of 100 passes as 96, 130 fails as
        // 104.
        bool fits = text.Wraps ? text.Measure(1) <= text.Rect.Size.Y + 1 : text.Measure(0) * .8f <= text.Rect.Size.X;
        return isInside && fits && !Unfinished.IsMatch(text.Value);
    }

    /// <summary>
    /// Finds keys such as prop_range, names between percent signs, an opened {0, and a plus
    /// followed by nothing or 0 before a tag, or by 0 at the end. A real gain such as +0.25 passes.
    /// </summary>
    [GeneratedRegex(@"\w_\w|%\w+%|\{\d|\+0?<|\+0$")]
    static partial Regex Unfinished { get; }

    [Theory]
    [InlineData("archer", "Hits: ground and air")]
    [InlineData("brick_wall", "Stops: units")]
    [InlineData("drum", "Helps: units")]
    public void A_chip_says_what_it_means_and_its_tooltip_goes_with_the_popup(string card, string chip)
    {
        using var player = new Collector();
        player.Choose(card, "infoButtonNoPrice");
        Assert.Equal(chip, player.Game.Read("typeLabel"));

        player.Game.Click("typeButton");
        player.Game.See("DefaultTooltip");
        player.Game.App.Keyboard.Edit(EditCommand.Escape);
        Assert.Empty(player.Game.Root.GetBelow<DefaultTooltip>());
    }

    [Theory]
    [InlineData(CardPropertyShowTypeEnum.Diff, 1, "1.5 +0.25", false)]
    [InlineData(CardPropertyShowTypeEnum.Diff, 2, "1.75", false)]
    [InlineData(CardPropertyShowTypeEnum.Upgraded, 1, "1.5", false)]
    [InlineData(CardPropertyShowTypeEnum.Upgraded, 2, "1.75", true)]
    public void A_row_shows_small_steps_and_colours_the_level_just_gained(CardPropertyShowTypeEnum type, int level, string text, bool isColoured)
    {
        using var game = new HeadlessGame();
        // The list is indexed by the level itself: level 1 reads the second 1.5 and gains 0.25
        // towards 1.75, while level 2 is the last and shows no gain. Level 1 equals the entry
        // before it, so Upgraded leaves it uncoloured.
        var property = game.App.Scope.Get<DataParser>().Parse<DefaultEntityProperty>("""{"title": "prop_range", "value": [1.5, 1.5, 1.75]}""")!;
        game.Await(game.Open<CardPropertyView>("entity_property").ApplyProperty(property, level, type, default));
        var value = game.See("valueLabel").Get<Text>()!;
        Assert.Equal((text, isColoured), (Regex.Replace(value.Value, "<.*?>", ""), value.Color == Colors.Growth));
    }

    /// <summary>A digit is a row of so many slots, T a title and s one of its sub-properties. A column has four slots.</summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("11111", "4 1")]
    [InlineData("3333", "1 1 1 1")]
    [InlineData("191", "1 1 1")]
    [InlineData("11Tss", "2 3")]
    [InlineData("11Tssss", "4 3")]
    public void Every_row_gets_a_place_in_a_column(string rows, string columns)
    {
        PropertyColumns.Row[] shapes = [.. rows.Select(row => new PropertyColumns.Row(HeightOf(row), row == 'T', row == 's'))];
        Assert.Equal(columns, string.Join(' ', PropertyColumns.Split(shapes, HeightOf('4'), spacing: 10)));

        // A slot is 60 high plus the spacing of 10, and the last spacing is taken off. Four single
        // rows thus fill a column exactly: 4 * 60 + 3 * 10 = 270 = 4 * 70 - 10.
        static float HeightOf(char slots) => (char.IsDigit(slots) ? slots - '0' : 1) * 70 - 10;
    }
}
