/*
 * Defines a player and the row that shows one: place, name, trophy and rating. The players come
 * from Samples, a fixed list computed once.
 */
using Halden.Ui.Kit;
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Guilds;

public sealed record Player(int Place, string Name, int Rating)
{
    /// <summary>
    /// Must stay above Samples: static initializers run in textual order, and Samples reads this
    /// array.
    /// </summary>
    static readonly string[] names = ["Oswin", "Mirabel", "Tamsin", "Corin", "Isolde", "Bram", "Petra", "Quill"];

    /// <summary>
    /// Place 1 gives "Mirabel 1" with 2183; place 8 wraps round to "Oswin 8" with 2064.
    /// </summary>
    public static IReadOnlyList<Player> Samples { get; } = [.. Enumerable.Range(1, 40).Select(place => new Player(place, $"{names[place % names.Length]} {place}", 2200 - 17 * place))];
}

public sealed class PlayerRow(Player player) : Widget
{
    protected override Component Build() =>
        Row(20,
            Label($"{player.Place}", 32, Colors.Sentence).Width(62),
            Label(Markup.Plain(player.Name), 32),
            Space(),
            Icon("trophy", 36),
            Label($"{player.Rating}", 34))
        .Pad(20, 0, 22, 0).On(new FillFace(Colors.Of("#4B3B7C"), Colors.Of("#3A2C63"), 20, Gloss: 0)).Height(92);
}
