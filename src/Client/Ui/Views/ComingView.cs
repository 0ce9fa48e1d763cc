using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Views;

/// <summary>A page whose feature is on its way says so.</summary>
public abstract class ComingView(string icon, string title) : BaseView
{
    protected override Component Build() =>
        Layers(
            Shine(420).Pin(.5f, .58f),
            Icon(icon, 260, 10).Pin(.5f, .58f),
            Column(30, Title(title), Sentence("general_soon")).Width(900).Pin(.5f, .36f));
}
