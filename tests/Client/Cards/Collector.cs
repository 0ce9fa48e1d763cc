using System.Numerics;
using Halden.App;
using Halden.App.States;
using Halden.Cards.Inventory;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Inventory;
using Halden.Net;
using Halden.Ui.Main;
using Server.Host;
using Server.Players;

namespace Tests;

/// <summary>A player on the cards page, with the local server behind him.</summary>
sealed class Collector : IDisposable
{
    public static readonly PlayerId Id = new(1001);

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("cards");

    /// <param name="bestRating">He owns all cards that it opens.</param>
    /// <param name="prepare">Changes the server's record of him before he comes.</param>
    public Collector(int bestRating = 0, Action<LocalServer>? prepare = null)
    {
        Game = SignedIn.Enter(folder.FullName, Id.Value);
        GiveCards(Game, Id, bestRating);
        prepare?.Invoke(Game.Server!);
        Game.Await(Get<QvCommandServer>().SendCommandAndWait<OnSyncEndCommand>(new StartGameCommand(), default));
        Game.Run(.2);
        while (Get<RewardsController>().PullRewards(out var gift, out _)) Get<UserInventoryController>().AddKeptItems(gift);
        Game.Await(Get<MainPresenter>().LoadAndShowWindow(default));
        Get<MainPresenter>().JumpTo(MainScrollTabEnum.Inventory, immediate: true);
        Game.Run(.2);
    }

    public HeadlessGame Game { get; }
    public string[] Deck => DeckOf(Game);

    /// <summary>The open cards of the collection, as they stand.</summary>
    public string[] Grid => [.. Game.See("openedCardsContainer").GetBelow<CardListViewItem>().Select(item => item.Card!.Id.Value!)];

    public static string[] DeckOf(HeadlessGame game) => [.. game.App.Scope.Get<DeckService>().GetActiveDeck().Cards.Select(card => card.Value ?? "")];

    /// <summary>The path of a card's item on the cards page.</summary>
    public static string Item(string card) => $"InventoryView/card_{TheGame.GetClass<CardService>().GetCardSync(new(card))}";

    public static void GiveCards(HeadlessGame game, PlayerId id, int bestRating)
    {
        var server = game.Server!;
        var player = server.Get<PlayerStore>().Get(id);
        player.MaxRating = bestRating;
        server.Get<PlayerStore>().Save(player);
        foreach (string card in server.Get<Unlocks>().Of(player, RewardTypeEnum.CardUnlock))
            server.Get<CardStore>().Save(id, new(card, Level: 1, Exp: 0, IsOpen: true));
    }

    public static void Drag(HeadlessGame game, string item, string onto)
    {
        Vector2 PixelOf(string path) => game.App.Screen.ToPixels(game.See(path).Rect.Position);
        var way = PixelOf(onto) - PixelOf(item);
        game.Drag(item, way.X, way.Y);
        game.Run(.4);
    }

    public T Get<T>() where T : class => Game.App.Scope.Get<T>();

    /// <summary>Selects a card and presses a button of its panel.</summary>
    public void Choose(string card, string button)
    {
        Game.Click($"{Item(card)}/cardButton");
        Game.Run(.6);
        Game.Click($"{Item(card)}/{button}");
        Game.Run(.6);
    }

    public void Dispose()
    {
        Game.Dispose();
        folder.Delete(recursive: true);
    }
}
