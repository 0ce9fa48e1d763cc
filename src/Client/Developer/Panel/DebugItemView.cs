/*
 * Shows one Widget as a clickable item in one of two layouts, which isCompact fixes at
 * construction. ApplyItem has to come before the first click, because it stores the widget that
 * OnClick hands to the subscribers of onClick. The button is subscribed in Enabled and released in
 * Disabled, so turning the item off and on does not double its clicks.
 */
using Engine;
using Halden.App;
using Halden.Services.Audio;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Panel;

/// <summary>A function in one of the console's lists: a row with its description, or a small key with its name alone.</summary>
public sealed class DebugItemView(bool isCompact) : Widget
{
    public const float CompactWidth = 304;

    readonly Button button = new();
    readonly Image icon = new Image { CatchesTaps = false }.Size(64, 64);
    readonly Text nameLabel = Label("", isCompact ? 26 : 32), descLabel = Sentence("", 25);
    DebugView.Widget currentWidget = null!;

    public event Action<DebugView.Widget>? onClick;

    public async Task ApplyItem(DebugView.Widget widget, CancellationToken token)
    {
        currentWidget = widget;
        Object.Name = widget.Name;
        nameLabel.Value = widget.Name;
        descLabel.Value = widget.Description;
        descLabel.Object.Active = widget.Description != "";
        // Hidden until a sprite has arrived, so an item without an icon, or with one that fails to
        // load, shows no empty picture.
        icon.Object.Active = false;
        // The compact layout never places the icon, so loading it would be wasted.
        if (isCompact || string.IsNullOrEmpty(widget.Icon)) return;
        try
        {
            // A failure ends in the catch below: it costs a warning and the icon, while the name
            // and the description are already set and the caller sees no exception.
            icon.Sprite = await Assetry.LoadAssetAsync<Sprite>(widget.Icon, this.GetTokenWithDestroy(token));
            icon.Object.Active = true;
        }
        catch (Exception error)
        {
            EngineConsole.LogWarning($"Failed to load icon '{widget.Icon}' for '{widget.Name}':\n{error.Message}");
        }
    }

    public void Click() => button.Click();

    protected override Component Build()
    {
        Object.Add(new Culled());
        button.Object.Add(new ButtonPlaySound());
        button.On(RowPlate());
        if (isCompact) return button.With(nameLabel.Fill(new Edges(14, 0, 14, 0))).Size(CompactWidth, 72);

        nameLabel.Align = 0;
        descLabel.Align = 0;
        button.Object.Add(new Stack(isColumn: false) { Spacing = 16, Padding = new(26, 12, 20, 14) });
        return button.With(Column(0, nameLabel, descLabel).Grow(), icon);
    }

    protected override void Enabled() => button.Clicked += OnClick;
    protected override void Disabled() => button.Clicked -= OnClick;

    void OnClick() => onClick?.Invoke(currentWidget);
}
