/*
 * Draws one account as a tappable tile and reports a tap with itself as the argument, so the owner
 * can tell which tile it was. SetData fills the texts and Id, and SetChosen switches between the
 * pulsing and the dimmed look. The tile doesn't mark itself on a tap: the owner calls SetChosen on
 * it and on its neighbour.
 */
using Engine;
using Halden.Ui.Kit;
using Quillfen.Stratum.Utils;
using static Halden.Ui.Kit.Pieces;

namespace Halden.SignIn.MergeAccounts;

/// <summary>An account that can be tapped; the chosen one swells and shrinks slowly.</summary>
public sealed class MergeAccountsVariant : Widget
{
    const float scaleTarget = 1.05f, halfPulse = 1.2f, inactiveAlpha = .6f;

    readonly Text nicknameText = Heading(), lastVisitText = Small("", Colors.Cream), idText = Small("");
    readonly Text levelText = Label("", 40), ratingText = Label("", 34), softText = Label("", 34), hardText = Label("", 34);
    readonly Button button = new();
    Tween? pulse;

    public event Action<MergeAccountsVariant>? onClick;

    public string Id { get; private set; } = "";

    public void SetData(MergeAccountModel model)
    {
        Id = model.Id;
        nicknameText.Value = Markup.Plain(model.Nickname);
        idText.Value = model.Id;
        lastVisitText.Value = model.LastVisitDiff;
        levelText.Value = $"{model.Level}";
        ratingText.Value = ((long)model.Rating).ToPrettyString();
        softText.Value = model.Soft.ToPrettyString();
        hardText.Value = model.Hard.ToPrettyString();
    }

    public void SetChosen(bool isChosen)
    {
        // The old pulse is stopped and the scale put back to 1 first; otherwise a tile that loses
        // the choice would stay at whatever size it had reached, up to 1.05.
        pulse?.Kill();
        Rect.Scale = new(1);
        button.Object.Get<Group>()!.Alpha = isChosen ? 1 : inactiveAlpha;
        pulse = isChosen ? Rect.ScaleTo(scaleTarget, halfPulse).Repeat(Rounds.Yoyo).Follow(Timing.Unscaled) : null;
    }

    protected override Component Build()
    {
        // SetChosen changes the alpha of this group and relies on it being there.
        button.Object.Add(new Group());
        return button.With(
            Column(18,
                nicknameText,
                Row(0, Level(levelText)),
                Line("trophy", ratingText), Line("soft", softText), Line("hard", hardText),
                lastVisitText, idText)
            .Pad(24, 30, 24, 30).Fill())
        .On(Tile()).Height(560);
    }

    protected override void Created() => button.Clicked += () => onClick?.Invoke(this);

    static Stack Line(string icon, Text value) => Row(12, Icon(icon, 44), value);
}
