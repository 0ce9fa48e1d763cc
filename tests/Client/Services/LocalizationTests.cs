using Engine;
using Halden.App;
using Halden.Services.Localization;

namespace Tests;

public class LocalizationTests
{
    [Fact]
    public async Task Texts_come_in_the_players_language_else_in_English_else_as_their_key()
    {
        using var game = new HeadlessGame();
        var folder = TheGame.GetClass<PlayerFolder>();
        folder.WriteText("data/l10n/client.en_US.loc", """{"coins": "coins", "only_english": "two\\nlines", "win": "Win {loc:coins} and {loc:gems}", "count": "{0} of {1}"}""");
        folder.WriteText("data/l10n/client.ru_RU.loc", """{"coins": "монеты", "empty": "", "general_btn_cancel": "Отмена", "shop/title": "Лавка"}""");
        var texts = TheGame.GetClass<LocalizationService>();
        var label = new Text("general_btn_cancel", new("Roboto-Black", 30, default));
        label.Object.Add(new LocalizedLabel(label.Value));
        game.Root.Add(label.Object);
        Assert.Equal("Cancel", label.Value);

        await texts.SetLocale("ru_RU", default);
        Assert.Equal("Отмена", label.Value);
        Assert.Equal("two\nlines", texts.LocalizedOrKey("only_english"));
        Assert.Equal("empty", texts.LocalizedOrKey("empty"));
        Assert.Equal("Win монеты and gems", texts.LocalizedOrKey("win", isNested: true));
        Assert.Equal("Лавка", texts.LocalizedOrKey(["shop", "title"]));
        Assert.Equal("1 of 2", texts.Localize("count", 1, 2));
        Assert.Equal("{0} of {1}", texts.Localize("count", 1));
        await Assert.ThrowsAsync<ArgumentException>(() => texts.SetLocale("de_DE", default));
    }
}
