/*
 * A popup with a search box above a scrolling list of guilds. A search raises onSearch and shows
 * the busy sign; the presenter answers with ApplyGuilds, which fills the list, and calls
 * HideThrobber even when the search failed.
 */
using Engine;
using Halden.Guilds.List;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Guilds.SearchGuildPopup;

[Template("search_guild_popup")]
public sealed class SearchGuildPopupView : Popup
{
    [ZInject] readonly GuildListItemViewFactory itemFactory = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly TextBox searchInput = new(height: 96);
    readonly KitButton searchButton = new(Tone.Blue, Icon("search", 50)), closeButton = Close();
    readonly GuildList items = new();
    readonly ScrollView itemsScroll;

    /// <summary>
    /// Done here because a field initializer can't refer to items.
    /// </summary>
    public SearchGuildPopupView() => itemsScroll = new(items);

    public event Action<string>? onSearch;

    public override Button? EscapeButton => closeButton;
    public override Button? EnterButton => searchButton;
    protected override float Width => 1000;

    public Task ApplyGuilds(GuildModel[] guilds, CancellationToken token)
    {
        // Stays disabled until the text changes to something not blank, so the button doesn't
        // repeat the search just answered.
        searchButton.IsInteractable = false;
        // Back to the top, since the new list may be shorter than the distance scrolled in the old
        // one.
        itemsScroll.Content.AnchoredPosition = default;
        return items.Show(guilds, itemFactory, token);
    }

    public void HideThrobber() => items.IsBusy = false;

    protected override Component Content()
    {
        // No guild name is longer, so more text could find nothing.
        searchInput.Field.MaxLength = GuildModel.LongestName;
        var title = TitleBar(Heading("guild_search_title"));
        var question = Row(20, searchInput.Grow(), searchButton.Size(132, 96));
        var bar = Row(0, Space(), new ScrollBar(itemsScroll)).Fill(new Edges(0, 0, -36, 0));
        var answers = Layers(itemsScroll.Fill(), bar).Height(940);
        return Column(28, title, question, answers, closeButton);
    }

    protected override void Created()
    {
        closeButton.Object.Add(new CloseViewButton());
        searchInput.Field.Changed += () => searchButton.IsInteractable = !string.IsNullOrWhiteSpace(searchInput.Field.Value);
        searchInput.Field.Submitted += searchButton.Click;
        searchButton.Clicked += Search;
    }

    public override void OnShow()
    {
        searchInput.Field.Placeholder = localizationService.LocalizedOrKey("guild_search_placeholder");
        searchInput.Field.Activate();
    }

    void Search()
    {
        // GuildList.Show clears this when the entries are filled; HideThrobber does so when no
        // list arrives.
        items.IsBusy = true;
        onSearch?.Invoke(searchInput.Field.Value);
    }
}
