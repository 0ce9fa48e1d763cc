/*
 * Loads the animation records from a JSON asset and turns them into playable entries. The first
 * read of animationPacks parses the asset through guiAnimationSettings, then CreateEntry maps each
 * record to the class of its kind. Both results are kept and shared, so AnimationHelper copies an
 * entry before it plays it.
 */
using Engine;
using Halden.Ui.AnimationLibrary.Entries;
using Newtonsoft.Json;

namespace Halden.Ui.AnimationLibrary;

/// <summary>The named animations of the content, read once.</summary>
public static class GUIConstants
{
    /// <summary>
    /// A failed parse throws and stores nothing, so the next read tries again.
    /// </summary>
    public static GUIAnimationSettings guiAnimationSettings =>
        field ??= JsonConvert.DeserializeObject<GUIAnimationSettings>(Assets.Text("Settings/GUIAnimationSettings")!)!;

    /// <summary>In the order of their records. Those of a kind that nothing plays are left out.</summary>
    public static IReadOnlyList<LibAnimationEntry> animationPacks =>
        field ??= [.. guiAnimationSettings.animationData.Select(CreateEntry).OfType<LibAnimationEntry>()];

    /// <summary>
    /// A kind without a case gives null, which OfType drops from animationPacks. That includes 0,
    /// the value of a record that names no kind. A new kind needs a case here.
    /// </summary>
    static LibAnimationEntry? CreateEntry(LibAnimationData data) => data.customAnimationType switch
    {
        CustomAnimationType.Punch => new DoPunchLibAnimationEntry(data),
        CustomAnimationType.LocalMove => new DoLocalMoveLibAnimationEntry(data),
        CustomAnimationType.AlphaGroup => new DoAlphaGroupLibAnimationEntry(data),
        CustomAnimationType.AlphaChar => new DoAlphaCharLibAnimationEntry(data),
        CustomAnimationType.LocalRotation => new DoLocalRotationAnimationEntry(data),
        CustomAnimationType.Scale => new DoScaleLibAnimationEntry(data),
        CustomAnimationType.Colored => new DoColorChangeLibAnimationEntry(data),
        CustomAnimationType.MoveFromGlobalPoint => new DoMoveFromGlobalPointLibAnimationEntry(data),
        CustomAnimationType.PunchMove => new DoPunchMoveLibAnimationEntry(data),
        CustomAnimationType.ItemFallout => new DoItemFalloutAnimationEntry(data),
        CustomAnimationType.LightColor => new DoColorLightLibAnimationEntry(data),
        CustomAnimationType.Path => new DoPathLibAnimationEntry(data),
        _ => null,
    };
}
