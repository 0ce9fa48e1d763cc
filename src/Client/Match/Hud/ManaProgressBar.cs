/*
 * Draws the player's mana by polling the mana controller in each Tick, once OnGameStarted has
 * built the separators and set isInitialized. A change in whole points goes through ChangeMana,
 * which animates the number and the solid fill, while the pale fill, the cost cover and the arrows
 * are set anew in each Tick. The towers that bring mana are gathered from events in manaSources.
 * Positions along the bar are counted in PointWidth from its left end.
 */
using Engine;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Common;
using Halden.Scenarios;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Hud;

/// <summary>
/// The player's mana: whole points, the next one as it grows, what the selected card takes of them,
/// and an arrow for each tower that brings more.
/// </summary>
public sealed class ManaProgressBar : Widget, ITickable
{
    /// <summary>
    /// The channel is what the inset leaves of the width: 852 - 2 * 4 = 844.
    /// </summary>
    const float height = 50, width = 852, inset = 4, channel = width - 2 * inset, maxManaRoom = 116;
    const float pulseScale = 1.2f, pulseTime = .2f, settleTime = .1f;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly ManaController manaController = null!;

    readonly ManaDrop manaCurrentValue = new(0, 124);
    readonly Text maxManaValue = Small("", Colors.Quiet, 25);
    readonly Stack separatorRootUnder = Layers(), separatorRootOver = Layers();
    readonly Image currentProgress = Fill(.45f), progress = Fill(1);
    readonly Image cardSelector =
        new(new FillFace(SKColors.White.Fade(.38f), SKColors.White.Fade(.38f), 11, Gloss: 0)) { CatchesTaps = false };
    /// <summary>
    /// Four arrows are all that can be shown; further sources add none.
    /// </summary>
    readonly Image[] manaSourceArrows = [.. Enumerable.Range(0, 4).Select(_ => Icon("forward", 28, 0, Colors.Mana))];
    readonly Stack arrows = Row(-6);

    /// <summary>
    /// Keyed by entity, so that a tower reported twice counts once.
    /// </summary>
    readonly Dictionary<EntityId, ManaModule> manaSources = [];
    readonly List<BarSeparatorView> manaSeparatorViews = [];
    Tween? pulse;
    bool isInitialized;
    /// <summary>
    /// No real amount, so the first Tick sees a change even at 0 mana.
    /// </summary>
    int lastMana = -1;

    /// <summary>
    /// The width of one point: at a maximum of 10 it is 844 / 10 = 84.4.
    /// </summary>
    float PointWidth => channel / manaController.GetMaxMana();

    public void Tick()
    {
        if (!isInitialized || !gameService.IsValidGame) return;
        int whole = manaController.GetManaAmount(gameService.PlayerId);
        float exact = manaController.GetManaAmountFloat(gameService.PlayerId);
        if (whole != lastMana) ChangeMana(whole);
        // Follows the exact amount without a tween: 4.5 of 10 fills .45, and so shows the next
        // point growing beyond the solid fill.
        currentProgress.Amount = exact / manaController.GetMaxMana();
        ShowCost(whole);
        // Must run before the next line, which reads where the arrows have been put.
        ShowSources(exact);
        // The number gives way to the fill, and to the arrows before it.
        maxManaValue.Object.Active = arrows.Rect.AnchoredPosition.X + arrows.Rect.Size.X < channel - maxManaRoom;
    }

    protected override void Created()
    {
        cardSelector.Object.Active = false;
        foreach (var arrow in manaSourceArrows) arrow.Object.Active = false;
        eventDispatcher.Subscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Subscribe<OnPlayerManaSourceChanged>(OnPlayerManaSourceChanged);
    }

    protected override void Destroyed()
    {
        eventDispatcher.Unsubscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Unsubscribe<OnPlayerManaSourceChanged>(OnPlayerManaSourceChanged);
    }

    protected override Component Build()
    {
        // The pivot on the left edge lets ShowCost set the left end and the width separately. The
        // arrows below need it for the same reason.
        cardSelector.Height(height - 2 * inset).Pin(0, .5f).Rect.Pivot = new(0, .5f);
        arrows.With(manaSourceArrows).Pin(0, .5f).Rect.Pivot = new(0, .5f);
        // The order is the stacking: separators in the under root are covered by the fills, those
        // in the over root stay visible on top.
        var contents = Layers(
            Row(0, maxManaValue).Width(channel / 10 - 12).Pin(1, .5f, -channel / 20),
            separatorRootUnder.Fill(),
            currentProgress, progress, cardSelector,
            separatorRootOver.Fill(),
            arrows);
        var bar = Layers(contents.Fill(inset)).On(Well(height * .32f, .8f)).Size(width, height);
        // Two lights: one for both would reach over the cards.
        manaCurrentValue.Object.Add(new TutorialUILocator("mana"));
        bar.Object.Add(new TutorialUILocator("mana_bar"));
        return Layers(manaCurrentValue.Pin(0, .5f, 62), bar.Pin(1, .5f, -width / 2, 3)).Size(998, 124);
    }

    static Image Fill(float strength)
    {
        var face = new FillFace(Filling.Mana.Top.Fade(strength), Filling.Mana.Bottom.Fade(strength), 13);
        return new Image(face) { CatchesTaps = false, Amount = 0 }.Fill();
    }

    void OnGameStarted()
    {
        // Towers of an earlier match must not count in this one.
        manaSources.Clear();
        maxManaValue.Value = localizationService.Localize("game_max_mana", manaController.GetMaxMana());
        int mana = manaController.GetManaAmount(gameService.PlayerId);
        // Views are kept between matches, so just the missing ones are added. A maximum of 10
        // needs 1 to 9, as the end of the bar needs no line.
        for (int number = manaSeparatorViews.Count + 1; number < manaController.GetMaxMana(); number++) AddSeparator(number, mana);
        manaCurrentValue.Amount = mana;
        UpdateSeparators(mana);
        // Set last, since Tick relies on what was prepared above.
        isInitialized = true;
    }

    void AddSeparator(int number, int mana)
    {
        var separator = Assetry.LoadAssetSync<BarSeparatorView>(settings.manaSeparator)!;
        separator.SetNumber(number, mana);
        separatorRootOver.With(separator.Size(3, height - 2 * inset).Pin(0, .5f, PointWidth * number));
        manaSeparatorViews.Add(separator);
    }

    /// <summary>The separators of points that the player does not have yet lie below the fill, the others above it.</summary>
    void UpdateSeparators(int mana)
    {
        foreach (var separator in manaSeparatorViews)
        {
            // With 3 mana, separators 1 to 3 lie above the fill and 4 and up below it.
            separator.Object.MoveTo(mana < separator.Number ? separatorRootUnder.Object : separatorRootOver.Object);
            separator.UpdateView(mana);
        }
    }

    /// <summary>The separators show spent mana at once. The number changes in the middle of its pulse, when it is largest.</summary>
    void ChangeMana(int whole)
    {
        // Gained points wait for the middle of the pulse; here they get the sound.
        if (whole < lastMana) UpdateSeparators(whole);
        else audioController.PlaySound(AudioConstant.manaChange);
        lastMana = whole;
        // The pale fill may have been hidden at full mana and is needed again while the solid one
        // moves.
        currentProgress.Object.Active = true;
        // A pulse cut short may not have reached its number yet; the new one sets the newer
        // amount.
        pulse?.Kill();
        pulse = new Sequence(Object)
            .Append(manaCurrentValue.Rect.ScaleTo(pulseScale, pulseTime).Ease(Ease.Linear))
            .Append(() =>
            {
                manaCurrentValue.Amount = whole;
                UpdateSeparators(whole);
            })
            .Append(manaCurrentValue.Rect.ScaleTo(1, settleTime))
            .Follow(Timing.Unscaled);
        int max = manaController.GetMaxMana();
        // The cast keeps the fraction: 7 of 10 is .7, where whole numbers would give 0. At the end
        // lastMana is read afresh, so the pale fill is hidden only if the mana is full at that
        // moment.
        Motions.Change(Object, settleTime, () => progress.Amount, amount => progress.Amount = amount, (float)whole / max, float.Lerp)
            .Ease(Ease.Linear).Follow(Timing.Unscaled)
            .Then(() => currentProgress.Object.Active = lastMana < max);
    }

    /// <summary>Covers the points that the selected card would take, or its whole price if the player has too few.</summary>
    void ShowCost(int whole)
    {
        // Below 0 when no card is selected, and the cover is then hidden.
        int slot = gameDeckController.GetSelectedSlotIndex(gameService.PlayerId);
        var card = slot < 0 ? null : gameDeckController.PeekFromHand(gameService.PlayerId, available: false, slot);
        cardSelector.Object.Active = card != null;
        if (card == null) return;
        cardSelector.Width(PointWidth * card.RequiredMana);
        // The cover ends where the whole points end: with 7 mana and a price of 4 it starts at
        // point 3. With 2 mana it starts at 0 and reaches past the fill to point 4.
        cardSelector.Rect.AnchoredPosition = new(PointWidth * Math.Max(0, whole - card.RequiredMana), 0);
    }

    /// <summary>The arrows stand to the right of the fill; at the end of the bar they lie on it.</summary>
    void ShowSources(float exact)
    {
        const float gap = 10;
        int count = 0;
        // A source whose entity is no longer valid or that has nothing remaining stays in the
        // dictionary but gets no arrow.
        foreach (var source in manaSources.Values)
            if (source.Parent.IsValid && source.GetRemain() != 0) count++;
        for (int i = 0; i < manaSourceArrows.Length; i++) manaSourceArrows[i].Object.Active = i < count;
        // At a maximum of 10 and 5 mana this is 422 + 10 = 432. Near the end the second value wins
        // and keeps the row 10 short of the edge.
        arrows.Rect.AnchoredPosition = new(Math.Min(PointWidth * exact + gap, channel - arrows.Rect.Size.X - gap), 0);
    }

    void OnPlayerManaSourceChanged(OnPlayerManaSourceChanged ev)
    {
        var entity = ev.Entity;
        // The nexus gets no arrow.
        if (entity.IsType(EntityTypeEnum.Nexus)) return;
        // A tower that now belongs to someone else, as after a capture, leaves the list.
        if (entity.PlayerId != gameService.PlayerId) manaSources.Remove(entity.EntityId);
        else if (entity.GetModuleComponent<ManaModule>() is { } source) manaSources[entity.EntityId] = source;
        else EngineConsole.LogError($"Failed to update mana sources: Entity {entity.EntityId} no mana module");
    }
}
