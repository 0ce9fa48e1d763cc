using Engine;
using Halden.Data.Decks;
using Halden.Ui.Widgets;

namespace Halden.Cards.Decks;

/// <summary>Stands for one of the player's decks and shows whether it is the chosen one.</summary>
public abstract class DeckButton : Widget
{
    /// <summary>Only while the button is enabled.</summary>
    public event Action? OnClick;

    public DeckModel? Deck { get; set; }
    public Button Button => field ??= Object.Add(new DefaultButton());

    public abstract void SetState(bool isActive);

    public void ResetSubscriptions() => OnClick = null;

    protected override void Enabled() => Button.Clicked += Click;
    protected override void Disabled() => Button.Clicked -= Click;

    void Click() => OnClick?.Invoke();
}
