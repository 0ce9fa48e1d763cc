/*
 * Shows a card's texts, features, clip and properties as pages of equal height. ApplyCard fills
 * the description, has a pooled row made for each property of a known type, picks one column
 * height and opens page 0. From then on the ordered row list and that height decide the paging:
 * Split cuts the list into columns, GetTotalPages counts them, and FillColumn finds the rows of a
 * column again. After a change to the list or the height, ChangePage must run again.
 */
using Engine;
using Halden.Cards.Properties;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.Pools;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.CardPopup;

/// <summary>The pages of the card popup: first description, features and clip, then the properties in two columns.</summary>
public sealed class CardPages : Widget
{
    const float rowHeight = CardPropertyView.RowHeight, spacing = 12;
    /// <summary>
    /// The column height is chosen between one row and mostRows, and the body is never lower than
    /// fewestRows. Of a card with more than mostFeatures features only the first ones are shown.
    /// </summary>
    const int fewestRows = 3, mostRows = 6, mostFeatures = 3;

    [ZInject] readonly CardPropertyPool cardPropertyPool = null!;
    [ZInject] readonly CardTextPropertyPool cardTextPropertyPool = null!;
    [ZInject] readonly CardTitlePropertyPool cardTitlePropertyPool = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    readonly Text pageTitle = Heading("", 38), descLabel = Sentence(), featureNoneContainer = Small("card_no_features", size: 28);
    readonly CardPopupFeatureView[] featureViews = [.. Enumerable.Range(0, mostFeatures).Select(_ => new CardPopupFeatureView())];
    readonly CardVideo videoContainer = new();
    readonly Stack body = Layers(), descriptionContainer = Row(24), propertiesContainer = Row(spacing);
    readonly Stack propsLeftGroup = Column(spacing), propsRightGroup = Column(spacing);
    readonly Stack subPropsLeftGroup = Column(spacing), subPropsRightGroup = Column(spacing);
    readonly PageDots dots = new(1);
    readonly KitButton prevPage = new(Tone.Slate, Icon("back", 34)), nextPage = new(Tone.Slate, Icon("forward", 34));

    /// <summary>
    /// In the order of the card's property block, which the columns keep. Rows of other pages stay
    /// in the list and are only inactive.
    /// </summary>
    readonly List<PropertyView> properties = [];
    /// <summary>
    /// GetTotalPages and FillColumn both split at this height, so that the page count agrees with
    /// the rows on the pages.
    /// </summary>
    float columnHeight = HeightOf(mostRows);
    int currentLevel, currentPageIndex;

    /// <summary>With the feature that was clicked, the text, the title and the icon.</summary>
    public event Action<RectTransform, string, string, Sprite?>? onShowTooltip;

    /// <param name="showDiff">The values say what the next level would add.</param>
    public async Task ApplyCard(ICard card, int level, bool showDiff, CancellationToken token)
    {
        // CreateProperty reads the level from the field, so it is set before the rows are spawned.
        currentLevel = level;
        descLabel.Value = Helper.FormatTowerDescription(localizationService, card, level);
        ShowFeatures(card.PropertyBlock.features);
        videoContainer.Object.Active = !string.IsNullOrEmpty(card.VideoPath);
        await ApplyProperties(card, showDiff, token);
        // Features, clip frame and rows are in place by now, because FitHeight measures them.
        // ChangePage follows, since it splits at the new height and hides the properties that were
        // switched on for measuring.
        FitHeight();
        ChangePage(0);
        // The clip loads last, when the texts are already laid out. An active container means that
        // the path is not empty.
        if (videoContainer.Object.Active) await videoContainer.CreateVideoPreview(card.VideoPath!, token);
    }

    public async Task ApplyProperties(ICard card, bool showDiff, CancellationToken token)
    {
        DespawnRows();
        // A paragraph is measured at the width of its column.
        propertiesContainer.Object.Active = true;
        foreach (var property in card.PropertyBlock.properties) await CreateProperty(property, showDiff, token);
    }

    public async Task CreateProperty(EntityProperty? prop, bool showDiff, CancellationToken token)
    {
        // New rows go under the left group for the time being; FillColumn moves each to its column
        // when its page is opened.
        var parent = propsLeftGroup.Object;
        switch (prop)
        {
            case TitleEntityProperty title:
                Keep(await cardTitlePropertyPool.Spawn(title, parent, token), cardTitlePropertyPool, slots: 1);
                break;
            case TextEntityProperty text:
                var paragraph = await cardTextPropertyPool.Spawn(text, parent, token);
                // Rounded up to whole slots, so that a paragraph lines up with the rows beside it:
                // a text of 2.3 row heights takes 3 slots, which are 3 rows and the 2 gaps between
                // them.
                Keep(paragraph, cardTextPropertyPool, (int)MathF.Ceiling(paragraph.GetPreferredHeight() / rowHeight));
                break;
            case DefaultEntityProperty value:
                var showType = showDiff ? CardPropertyShowTypeEnum.Diff : CardPropertyShowTypeEnum.Default;
                Keep(await cardPropertyPool.Spawn(value, currentLevel, showType, parent, token), cardPropertyPool, slots: 1);
                break;
            // Null ends here too. The property is logged and gets no row, and the others go on.
            default:
                EngineConsole.LogError("Failed to create property: Unknown property type " + (prop?.PropertyType ?? EntityPropertyTypeEnum.Unknown));
                break;
        }

        void Keep<T>(T row, AssetryBlueprintPool<T> pool, int slots) where T : Component
        {
            var shape = new PropertyColumns.Row(HeightOf(slots), prop is TitleEntityProperty, prop.IsSubProperty);
            // The lambda remembers the row together with its own pool, so rows of different types
            // can share one list.
            properties.Add(new(row.Height(shape.Height).Object, shape, () => pool.Despawn(row)));
        }
    }

    /// <summary>The description is the first one.</summary>
    public int GetTotalPages() => 1 + (Split(columnHeight).Count + 1) / 2;

    /// <summary>
    /// An index out of range is clamped to the nearest page, and the arrow that would lead beyond
    /// an end is hidden. With 3 columns there are 1 + (3 + 1) / 2 = 3 pages, the last with an empty
    /// right column.
    /// </summary>
    public void ChangePage(int index)
    {
        int total = GetTotalPages();
        currentPageIndex = Math.Clamp(index, 0, total - 1);
        pageTitle.Value = localizationService.LocalizedOrKey(currentPageIndex == 0 ? "card_about" : "card_properties");
        descriptionContainer.Object.Active = currentPageIndex == 0;
        propertiesContainer.Object.Active = currentPageIndex > 0;
        prevPage.Object.Active = currentPageIndex > 0;
        nextPage.Object.Active = currentPageIndex < total - 1;
        dots.Count = total;
        dots.Current = currentPageIndex;
        if (currentPageIndex == 0) return;

        // All rows are hidden first, because those of the page before are still in the groups.
        // Page 1 then shows columns 0 and 1, page 2 columns 2 and 3.
        foreach (var property in properties) property.Object.Active = false;
        FillColumn(2 * currentPageIndex - 2, propsLeftGroup, subPropsLeftGroup);
        FillColumn(2 * currentPageIndex - 1, propsRightGroup, subPropsRightGroup);
    }

    protected override Component Build()
    {
        var about = Column(24, descLabel, Row(16, [featureNoneContainer, .. featureViews]));
        descriptionContainer.With(about.Grow(), videoContainer).Pad(12, 0, 12, 0);
        propsLeftGroup.With(subPropsLeftGroup).Align(.5f, 1);
        propsRightGroup.With(subPropsRightGroup).Align(.5f, 1);
        propertiesContainer.With(propsLeftGroup.Grow(), propsRightGroup.Grow());
        var pager = Layers(prevPage.Size(112, 64).Pin(.5f, .5f, -170), dots.Pin(.5f, .5f), nextPage.Size(112, 64).Pin(.5f, .5f, 170));
        return Column(18, Titled(pageTitle), body.With(descriptionContainer.Fill(), propertiesContainer.Fill()), pager.Height(64));
    }

    protected override void Created()
    {
        prevPage.Clicked += () => ChangePage(currentPageIndex - 1);
        nextPage.Clicked += () => ChangePage(currentPageIndex + 1);
        foreach (var feature in featureViews)
            feature.onShowTooltip += (anchor, text, title, sprite) => onShowTooltip?.Invoke(anchor, text, title, sprite);
    }

    /// <summary>
    /// There is one gap fewer than slots: 3 slots are 3 rows and 24 of spacing.
    /// </summary>
    static float HeightOf(int slots) => rowHeight * slots + (slots - 1) * spacing;

    List<int> Split(float height) => PropertyColumns.Split([.. properties.Select(property => property.Shape)], height, spacing);

    void ShowFeatures(FeatureData[] features)
    {
        featureNoneContainer.Object.Active = features.Length == 0;
        // Zip stops at the shorter list, so the surplus views are hidden here: with one feature,
        // Skip(1) hides the other two.
        foreach (var view in featureViews.Skip(features.Length)) view.Object.Active = false;
        foreach (var (view, feature) in featureViews.Zip(features))
        {
            view.Object.Active = true;
            string name = localizationService.LocalizedOrKey(feature.name), title = localizationService.LocalizedOrKey(feature.title);
            view.SetText(name, localizationService.LocalizedOrKey($"tooltip_{feature.name}"), title, feature.icon);
        }
    }

    /// <summary>The columns are as low as one page allows, so that few rows stand side by side. All pages are equally high.</summary>
    void FitHeight()
    {
        // Tries 1 to 6 rows and takes the first height at which all rows fit into two columns.
        // With 2 sub-properties nothing below 3 rows will do, as their title needs a slot too. If
        // no height fits, it is 6 rows, and the properties may run over several pages.
        columnHeight = Enumerable.Range(1, mostRows).Select(HeightOf).FirstOrDefault(FitsOnePage, HeightOf(mostRows));
        descriptionContainer.Object.Active = true;
        Rect.LayoutNow();
        // The largest wins, so that the body keeps its height from page to page. One long
        // paragraph can be higher than a column, so the rows count as well.
        float[] heights = [HeightOf(fewestRows), columnHeight, descriptionContainer.Rect.Wish(1)];
        body.Height(heights.Concat(properties.Select(property => property.Shape.Height)).Max());

        // A title needs a column that holds all its sub-properties.
        bool FitsOnePage(float height) =>
            Split(height).Count <= 2 && height >= HeightOf(1 + properties.Count(property => property.Shape.IsSubProperty));
    }

    void FillColumn(int column, Stack group, Stack subGroup)
    {
        // Each number is the count of rows in one column. For 4, 3 and 2, column 2 skips 7 rows
        // and takes 2; column 3 does not exist, takes 0 and stays empty.
        var columns = Split(columnHeight);
        var rows = properties.Skip(columns.Take(column).Sum()).Take(columns.ElementAtOrDefault(column)).ToArray();
        foreach (var row in rows)
        {
            row.Object.MoveTo((row.Shape.IsSubProperty ? subGroup : group).Object);
            row.Object.Active = true;
        }
        // The sub-group is a child of this group already; moving it again after the rows settles
        // its place among them.
        subGroup.Object.MoveTo(group.Object);
        subGroup.Object.Active = rows.Any(row => row.Shape.IsSubProperty);
    }

    void DespawnRows()
    {
        // The list is emptied right after, so that no row goes back to its pool twice.
        foreach (var property in properties) property.Despawn();
        properties.Clear();
    }

    /// <param name="Despawn">Gives the row back to its pool.</param>
    sealed record PropertyView(SceneObject Object, PropertyColumns.Row Shape, Action Despawn);
}
