/*
 * Enters a game against a server in a temporary folder and checks that card descriptions come out
 * with their places filled. The services come from the static TheGame, so the game must be entered
 * first; it closes before Dispose deletes the folder.
 */
using Halden.App;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Services.Localization;

namespace Tests;

public sealed class CardTextTests : IDisposable
{
    readonly DirectoryInfo server = Directory.CreateTempSubdirectory("server");

    public void Dispose() => server.Delete(recursive: true);

    [Fact]
    public void Every_card_describes_itself_with_its_numbers()
    {
        using var game = SignedIn.Enter(server.FullName, 1001);
        var texts = TheGame.GetClass<LocalizationService>();
        var cards = TheGame.GetClass<CardService>();
        Assert.Contains("mice, 3 at a time", Helper.FormatTowerDescription(texts, cards.GetCardSync(new("mouse_hole"))!, 1));
        // A percent sign left over would be a %word% place that nothing filled.
        Assert.DoesNotContain(cards.GetCards(), card => Helper.FormatTowerDescription(texts, card, 1).Contains('%'));
        Assert.Equal("ground and air", Helper.GetDisplayEntityPropertyType(texts, PropertyTargetEnum.EarthAir));
        var rows = cards.GetCards().SelectMany(card => card.PropertyBlock.properties).OfType<DefaultEntityProperty>();
        // Underscores belong to text keys, so one here means a raw key got through.
        Assert.DoesNotContain(rows, row => Helper.FormatPropertyValue(row, 1, texts).Contains('_'));
    }
}
