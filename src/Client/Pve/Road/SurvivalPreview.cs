using Engine;

namespace Halden.Pve.Road;

/// <summary>The road in three dimensions.</summary>
/// <param name="items">One for each region, in the order of their numbers.</param>
public sealed class SurvivalPreview(SurvivalPreviewItem[] items) : Component
{
    public IReadOnlyList<SurvivalPreviewItem> Items => items;
}
