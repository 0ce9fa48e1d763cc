/*
 * Checks how LocalizationService finds and fills in texts. Two small language files are written
 * where StaticFileController looks for them, the locale is switched to Russian, and lookups then
 * show the order of fallback: Russian, English, the key itself.
 */
using Halden.App;
using Halden.Data.Sync;
using Halden.Services.Localization;

namespace Tests;

public class LocalizationTests
{
    [Fact]
    public void What_a_language_lacks_is_shown_in_English_or_as_its_key()
    {
        using var game = new HeadlessGame();
        game.ExpectErrors("The text 'two' can't take 1 values");
        var texts = game.App.Scope.Get<LocalizationService>();
        var files = game.App.Scope.Get<StaticFileController>();
        Directory.CreateDirectory(files.GetPath("l10n"));
        // In the JSON the doubled backslash stands for a backslash and an n, which the service
        // turns into a line break.
        File.WriteAllText(files.GetPath("l10n", "client.en_US.loc"), """
            {"coins": "gold", "win": "Win {loc:coins}{loc:nothing} now", "lines": "a\\nb", "two": "{0} of {1}",
             "empty": "full", "any": "{0}", "x": "x{0}", "y": "y",
             "prize": "{loc:coins}", "brought": "{loc:prize}", "repeated": "{loc:prize} {loc:coins}"}
            """);
        File.WriteAllText(files.GetPath("l10n", "client.ru_RU.loc"), """{"coins": "монеты", "empty": ""}""");

        Assert.Equal("OK", texts.LocalizedOrKey("general_btn_ok")); // Ships with the game.
        game.Await(texts.SetLocale("ru_RU", default));
        Assert.Equal("монеты", texts.LocalizedOrKey("coins"));
        Assert.Equal("Win монетыnothing now", texts.LocalizedOrKey("win", isNested: true));
        // Nested texts are filled in one level deep: "brought" becomes the text of "prize", whose
        // own reference stays as it is.
        Assert.Equal("{loc:coins}", texts.LocalizedOrKey("brought", isNested: true));
        Assert.Equal("монеты монеты", texts.LocalizedOrKey("repeated", isNested: true));
        // An empty Russian text gives the key and not the English "full".
        Assert.Equal(("a\nb", "empty", "shop/title"), (texts.LocalizedOrKey("lines"), texts.LocalizedOrKey("empty"), texts.LocalizedOrKey(["shop", "title"])));
        Assert.Equal(("1 of 2", "{0} of {1}"), (texts.Localize("two", 1, 2), texts.Localize("two", 1)));
        // The later keys fill the earlier ones: "y" goes into "x{0}", and that "xy" into "{0}".
        Assert.Equal("xy", texts.LocalizedOrKey("any", ["x", "y"]));
        Assert.Throws<ArgumentException>(() => game.Await(texts.SetLocale("de_DE", default)));
        Assert.Equal("ru-RU", texts.CurrentLocale);
    }
}
