/*
 * Switches the language while a window is open and checks that a label already on the screen is
 * translated. The game is entered with a temporary folder, which Dispose deletes after the test.
 */
using Halden.Services.Localization;

namespace Tests;

public sealed class LanguageTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for each row of data, so no row sees a locale that
    /// another one has chosen.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("language");

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>The settings open over these windows, so what the code has written there stands beside the new language.</summary>
    [Theory]
    [InlineData("survival_expired", "expireContainer/rewardsLeftLabel", "Сохранённый матч завершён.\nНаграды ваши.")]
    [InlineData("pvp_shop", "level_2/topLabel", "Уровень 2")]
    public void Texts_follow_a_change_of_language(string exhibit, string label, string text)
    {
        using var game = SignedIn.Enter(folder.FullName, 1001);
        Exhibit.All.Single(one => one.Name == exhibit).Show(game.App);
        game.Run(1);
        // Rules out that the label was Russian from the start, in which case the last assertion
        // would prove nothing.
        Assert.NotEqual(text, game.Read(label));
        game.Await(game.Get<LocalizationService>().ChooseLocale(Locale.Russian, default));
        game.Run(1);
        Assert.Equal(text, game.Read(label));
    }
}
