/*
 * Shows one landscape in a profile with its state, its name and the rating it asks for. ApplyBiome
 * fills the widgets that Build arranges, and a click passes the current landscape on through
 * onClick. ProfileFactory creates the view and ProfileView sorts it by ReqRating, so ApplyBiome
 * has to finish before the sorting.
 */
using Engine;
using Halden.Combat.Biomes;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using static Halden.Data.RequirementData;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.Profile;

/// <summary>A landscape as a player has it: chosen, free to choose, or locked.</summary>
[Template("profile_biome")]
public sealed class ProfileBiomeView : BaseBiomeView
{
    readonly Image selectedContainer = new(RowPlate(isOwn: true));
    readonly Image lockedContainer = Icon("lock", 72, 5);
    readonly Text ratingLabel = Label("", 32);
    readonly Stack nameContainer = Row(0);
    /// <summary>
    /// Null until ApplyBiome runs; a click before that is ignored.
    /// </summary>
    BiomeModel? currentModel;

    public event Action<BiomeModel>? onClick;

    public int ReqRating { get; private set; }

    public override Task ApplyBiome(BiomeModel biome, CancellationToken token)
    {
        currentModel = biome;
        // Other kinds of requirement are left out. One rating requirement of 400 gives 400, and
        // none gives 0.
        ReqRating = biome.Reqs.Where(req => req.type is RequirementTypeEnum.Rating or RequirementTypeEnum.MaxRating).Sum(req => req.count);
        ratingLabel.Value = GuiHelpers.ToNumberString(ReqRating);
        // The chosen landscape counts as open even if it is not allowed, so the check mark and the
        // lock do not appear together.
        bool isLocked = !biome.IsActive && !biome.IsAllowed;
        selectedContainer.Object.Active = biome.IsActive;
        lockedContainer.Object.Active = isLocked;
        icon.Alpha = isLocked ? .35f : 1;
        // The children are copied to an array first, because destroying them while walking the
        // live collection could disturb the walk.
        foreach (var name in nameContainer.Object.Children.ToArray()) name.Destroy();
        nameContainer.With(Label(biome.GetLocalizationKey(), 32), Space());
        return base.ApplyBiome(biome, token);
    }

    protected override Component Build()
    {
        selectedContainer.With(Icon("check", 44).Pin(1, 0, -44, 42));
        var picture = Layers(icon.Fill(), lockedContainer.Pin(.5f, .5f)).Size(156, 156);
        var texts = Column(8, nameContainer, Row(8, Icon("trophy", 34), ratingLabel, Space()));
        return Row(14, selectedContainer.Fill(), picture, texts.Grow()).Pad(16, 0, 16, 0).On(RowPlate()).Size(456, 180);
    }

    protected override void Created() => Object.Add(new DefaultButton()).Clicked += () =>
    {
        if (currentModel != null) onClick?.Invoke(currentModel);
    };
}
