using Engine;
using Halden.Developer.Panel;
using Halden.Ui.Kit;

namespace Tests;

/// <summary>Works the console as a developer does.</summary>
static class Cheating
{
    public static void OpenConsole(this HeadlessGame game)
    {
        if (!game.Get<DebugPresenter>().IsShown) game.Await(game.Get<DebugPresenter>().LoadAndShowWindow(default));
        game.Run(.1);
    }

    public static void CloseConsole(this HeadlessGame game) => game.Click("DebugView/closeButton");

    public static void Search(this HeadlessGame game, string text)
    {
        game.See("DebugView/searchInput").Get<TextBox>()!.Field.Value = text;
        game.Run(.4); // Who has typed this does not double-click from one result to the next.
    }

    /// <summary>Finds a function and clicks it.</summary>
    /// <param name="value">Is typed over the value that it offers, and confirmed.</param>
    public static void Use(this HeadlessGame game, string function, string? value = null)
    {
        game.OpenConsole();
        game.Search(function);
        game.Click($"detailContainer/{function}");
        game.Run(.2);
        if (value == null) return;
        game.App.Keyboard.Type(value);
        game.App.Keyboard.Edit(EditCommand.Enter);
        game.Run(.2);
    }

    /// <summary>In the open dropdown view.</summary>
    public static void Pick(this HeadlessGame game, string option)
    {
        var dropdown = game.See("widgetsContainer/dropdown").Get<Dropdown>()!;
        dropdown.Chosen = dropdown.Options.Index().Single(entry => entry.Item == option).Index;
        game.Click("widgetsContainer/confirmButton");
        game.Run(.2);
    }

    public static string Status(this HeadlessGame game) => game.Read("statusLine");
}
